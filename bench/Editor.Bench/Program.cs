using Kavomi.Walk;

return new EditorFiguresWalk().TryRun() ? 0 : 1;
