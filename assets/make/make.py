#!/usr/bin/env python3
"""Makes the long tables of assets/Configs: python3 assets/make/make.py

With --check it changes nothing and fails if a table differs from what the lists make.

Every module beside this file that has a make() writes the tables it is named after. The short tables, where each row is
written by hand, stand in assets/Configs itself and are left alone; the hand-written lists that the long ones grow from
stand here as JSON.
"""

import importlib
import sys

from common import HERE, outdated

if __name__ == "__main__":
    for path in sorted(HERE.glob("*.py")):
        module = importlib.import_module(path.stem) if path.stem != "make" else None
        if hasattr(module, "make"):
            module.make()
    if outdated:
        sys.exit(f"Change the lists in assets/make and run make.py. These tables differ from them: {', '.join(outdated)}")
