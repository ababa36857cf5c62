"""Makes the game's page, one folder of plain files that any server can bring: make.py PROGRAM CONTENT PAGE

PROGRAM: the folder with the compiled tideline.js and .wasm; CONTENT: the built content.
"""
import hashlib
import json
import os
import re
import shutil
import subprocess
import sys

program, content, page = sys.argv[1:]
project = os.path.join(os.path.dirname(__file__), '../..')
own = os.path.join(project, 'src/app/browser/page')

# Large files aren't needed for the first picture and come one by one, in this order; a new player's first minutes are
# here. Everything else makes one pack.
LARGE = re.compile(r'\.(page|ogg|otf|letters)$')
FIRST = re.compile(r'/(icon-|board-|kip-|lagoon-1|start-|ui-|dialogs-1|life-|Fredoka)')
SOON = 2  # that many kinds of this order are wanted within the first minutes
ORDER = [re.compile(part) for part in (r'/(dialogs-|panels-|home-|journey-1-card|special-|bg\.ogg)', '^sound/', '^pictures/', '^music/', '')]


def files_in(folder):
    for place, folders, names in os.walk(folder, followlinks=True):
        folders.sort()
        for name in sorted(names):
            yield os.path.relpath(os.path.join(place, name), folder)


def rank(file):
    return next(i for i, part in enumerate(ORDER) if part.search(file)), file


def write(name, text):
    with open(os.path.join(page, name), 'w', encoding='utf-8') as file:
        file.write(text)


def read(name):
    with open(os.path.join(own, name), encoding='utf-8') as file:
        return file.read()


def texts():
    """What the page itself says, in all languages."""
    wanted = set(re.findall(r"'((?:page-|offline)[\w-]*)'", ''.join(map(read, os.listdir(own)))))
    found = {}
    for file in files_in(os.path.join(project, 'content/texts')):
        if file.endswith('.txt'):
            with open(os.path.join(project, 'content/texts', file), encoding='utf-8') as lines:
                pairs = (line.rstrip('\n').partition(' ') for line in lines)
                found[file[:-4]] = {word: text for word, _, text in pairs if word in wanted}
    return json.dumps(found, ensure_ascii=False)


shutil.rmtree(page, ignore_errors=True)
os.makedirs(page)
for name in 'tideline.js', 'tideline.wasm':
    shutil.copy(os.path.join(program, name), page)
for name in os.listdir(own):
    write(name, read(name).replace('TEXTS;', texts() + ';'))
icon = os.path.join(project, 'content/pictures/app/icon.svg')
shutil.copy(icon, page)
subprocess.run(['rsvg-convert', '-w', '512', '-h', '512', icon, '-o', os.path.join(page, 'icon.png')], check=True)

late = sorted((file for file in files_in(content) if LARGE.search(file) and not FIRST.search(file)), key=rank)
files = {'start': sorted(set(files_in(content)) - set(late)), 'soon': [file for file in late if rank(file)[0] < SOON],
         'later': [file for file in late if rank(file)[0] >= SOON]}
write('files.json', json.dumps({when: [[file, os.path.getsize(os.path.join(content, file))] for file in some]
                                for when, some in files.items()}, separators=(',', ':')))
with open(os.path.join(page, 'start.pack'), 'wb') as pack:
    for file in files['start']:
        with open(os.path.join(content, file), 'rb') as source:
            shutil.copyfileobj(source, pack)
for file in late:
    os.makedirs(os.path.join(page, 'content', os.path.dirname(file)), exist_ok=True)
    shutil.copy(os.path.join(content, file), os.path.join(page, 'content', file))

# The page is kept on the phone under its version, a new one whenever a file has changed.
files = [file for file in files_in(page) if file != 'keep.js']
version = hashlib.sha256()
for file in files:
    with open(os.path.join(page, file), 'rb') as source:
        version.update(source.read())
write('keep.js', read('keep.js').replace("'VERSION'", f"'tideline-{version.hexdigest()[:12]}'")
      .replace('FILES;', json.dumps(['./', *files]) + ';'))
