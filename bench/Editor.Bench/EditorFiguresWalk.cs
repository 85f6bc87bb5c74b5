/*
 * Walks through the recording editor and reports its memory growth over repeated visits, the cost
 * of its controls and how far choosing an asset stretches a frame. The visits come first and leave
 * the editor each time; then one visit with two friends serves the other measurements, which share
 * the user, the timer and the editor helper. The frame figures are ratios to frames of the same
 * scene, so they depend less on the speed of the machine.
 */
using UIManaging.Pages.LevelEditor;

namespace Kavomi.Walk;

/// <summary>What the recording editor costs: its controls in each frame, choosing an asset, and coming back again and again.</summary>
internal sealed class EditorFiguresWalk : Walk
{
    private const int FRAMES = 15;
    private const int ROUNDS = 6;
    private const int VISITS = 10;

    private User _user = null!;
    private FrameTimer _timer = null!;
    private EditorUser _editor = null!;

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _timer, _editor) = (user, new FrameTimer(user), new EditorUser(user));
        MeasureVisits();
        _editor.Open();
        _editor.AddFriends(2);
        _editor.ClosePanel();

        // The figures are about one and the same picture.
        user.WaitFor<EditorRenderingPerformanceManager>().Enabled = false;
        MeasureControls();
        MeasureChoosing("Moves", "Disco point", "Two-step");
        MeasureChoosing("Outfit", "Camp", "Stage");
        MeasureChoosing("Place", "Pier", "Rooftop");
    });

    private void MeasureVisits()
    {
        var memory = new List<(long Process, long Managed)>();
        for (var visit = 0; visit < VISITS; visit++)
        {
            _editor.Open();
            _editor.RecordTake();
            _editor.Leave();
            _user.Watch(2);
            // Garbage is collected before reading, so that growth tells of what is still held and
            // not of what merely awaits collection.
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
            memory.Add((Environment.WorkingSet, GC.GetTotalMemory(forceFullCollection: true)));
            Console.WriteLine($"after visit {visit + 1}: {memory[^1].Process >> 20} MB, managed {memory[^1].Managed >> 20} MB");
        }

        // With 400 MB after the first visit, 460 MB after the tenth just reaches the limit.
        Report("memory after ten visits against that after the first", (double)memory[^1].Process / memory[0].Process, 1.15);
    }

    /// <summary>In turns, so that whatever else the machine does weighs on both alike.</summary>
    private void MeasureControls()
    {
        _user.Tap(Target.Named("Moves"));
        _user.Watch(2);
        var controls = Target.Named("Controls").Candidates.Single().GetOrAddComponent<CanvasGroup>();
        var (withPanel, alone) = (new List<double>(), new List<double>());
        for (var round = 0; round < ROUNDS; round++)
        {
            controls.Alpha = 0;
            alone.AddRange(_timer.Measure(FRAMES));
            controls.Alpha = 1;
            withPanel.AddRange(_timer.Measure(FRAMES));
        }

        Report($"a frame with three characters and an open panel against the scene alone ({Median(alone):F0} ms)",
            Median(withPanel) / Median(alone), 1.25);
        _editor.ClosePanel();
    }

    /// <summary>
    /// With two items the six rounds alternate between them; rounds 0 and 1 are dropped, and the
    /// median is taken over the remaining four.
    /// </summary>
    private void MeasureChoosing(string button, params string[] items)
    {
        _user.Tap(Target.Named(button));
        if (button == "Outfit") _user.Tap<CharacterSwitchButton>(character => character.TargetSequenceNumber == 0);

        // The first round brings the assets onto the disk.
        var ratios = Enumerable.Range(0, ROUNDS).Select(round => TimeChoice(items[round % items.Length])).ToArray()[items.Length..];
        Report($"the longest frame of a choice under {button} against an ordinary one", Median(ratios), 3);
        _editor.ClosePanel();
    }

    private double TimeChoice(string name)
    {
        var cell = _user.Locate(EditorUser.Cell(item => item.DisplayName == name));
        var before = Median(_timer.Measure(FRAMES));
        // Drops the frames of the measurement above, so that Longest covers the time from the tap
        // on.
        _timer.Restart();
        _user.Finger.Tap(cell);
        _user.WaitUntil(() => !_editor.Levels.IsLoadingAssets() && !_editor.Levels.IsChangingOutfit, name);
        _user.Watch(0.5);
        // Read before the next Measure, which clears the timer's frames.
        var longest = _timer.Longest;
        // The slower of the two medians is the base, so that an asset that makes ordinary frames
        // heavier is not taken for a hold-up: 10 ms before, 12 after and a longest of 30 give 2.5.
        return longest / Math.Max(before, Median(_timer.Measure(FRAMES)));
    }
}
