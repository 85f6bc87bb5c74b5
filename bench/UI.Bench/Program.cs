/*
 * Builds one world on a temporary folder and measures three things in it, one after another:
 * scrolling a grid, pasting into a text field, and scrolling a chat. The local functions share
 * that world, its canvas, the grid and the field, so Put must have made a control before Scroll or
 * Paste uses it. Grid and field are switched off once measured, before the next control is made.
 * Scrolling only prints its ratios, while the paste hands its ratio to Report with 3 as the limit.
 * The folder is deleted last, after the world is disposed.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Engine.Device;
using Engine.Documents;
using Engine.UI;
using Engine.Windowing;
using Kavomi;
using Kavomi.Gallery;
using SDL;

// A frame of a scrolling grid or chat must not depend on the number of its items, and a paste of far too much must take at most
// three times as long as reading the clipboard and cutting its text once.
// dotnet run --project bench/UI.Bench
const int ROUNDS = 15;
const int FRAMES = 100;
const int LIMIT = 150;
const int PASTED = 1_000_000;

var folder = Directory.CreateTempSubdirectory("ui-bench-");
DocumentClasses.Register(typeof(GalleryGrid).Assembly);
DocumentClasses.Register(typeof(Kavomi.IServiceBinder).Assembly);
DocumentClasses.Register(typeof(Ravura.IRavura).Assembly);
using (var world = new World(new WorldSettings(WorldSettings.FindContent(), folder.FullName, new FixedTimeSource(1 / 30.0))))
{
    var canvas = SceneObject.CreateRect("Bench").AddComponent<Canvas>();
    var grid = Put<GalleryGrid>("GalleryGrid", new Vector2(984, 1200));
    foreach (var isStrip in (bool[])[true, false])
    {
        // Few and many alternate within a round, so a slow spell of the machine touches both, and
        // the minimum over the rounds drops the disturbed ones.
        var rounds = Enumerable.Range(0, ROUNDS).Select(_ => (Few: Scroll(isStrip, 100), Many: Scroll(isStrip, 10_000))).ToList();
        var (few, many) = (rounds.Min(round => round.Few), rounds.Min(round => round.Many));
        Console.WriteLine(
            $"{(isStrip ? "strip" : "rows")}: a frame takes {few:F0} µs with 100 items, {many:F0} µs with 10,000: {many / few:F2} times");
    }

    grid.SceneObject.SetActive(false);
    var field = Put<TextField>("TextInput", new Vector2(984, 120));
    field.CharacterLimit = LIMIT;
    field.Select();
    using (new GameWindow("Bench", 64, 64, offscreen: true))
    {
        Clipboard.Current.Text = new string('a', PASTED);
        var cut = BestOf(() => Clipboard.Current.Text[..LIMIT]);
        var pasted = BestOf(Paste);
        Report($"pasting {PASTED:N0} letters into a field of {LIMIT} against reading and cutting them ({cut:F0} µs)", pasted / cut, 3);
    }

    field.SceneObject.SetActive(false);
    var chat = new ChatFigures(world);
    var chats = Enumerable.Range(0, ROUNDS).Select(_ => (Few: chat.Scroll(50), Many: chat.Scroll(5_000))).ToList();
    var (fewest, most) = (chats.Min(round => round.Few), chats.Min(round => round.Many));
    Console.WriteLine($"chat: a frame takes {fewest:F0} µs with 50 messages, {most:F0} µs with 5,000: {most / fewest:F2} times");

    T Put<T>(string template, Vector2 size) where T : class
    {
        var copy = world.Get<DocumentStore>().GetTemplate(template).Copy(canvas.Transform);
        copy.Rect!.SetSize(size);
        world.Step();
        return copy.GetComponentInChildren<T>()!;
    }

    double Scroll(bool isStrip, int count)
    {
        // Filling the list and its first step stay outside the clock. The 100 frames then move it
        // from 0 to 3960 in steps of 40, whatever the count.
        grid.Show(isStrip, count);
        world.Step();
        var list = isStrip ? grid.GetFirstRowRecyclingScroller()! : grid.RecyclingScroller;
        var start = Stopwatch.GetTimestamp();
        for (var frame = 0; frame < FRAMES; frame++)
        {
            list.ScrollPosition = frame * 40;
            world.Step();
        }

        return Stopwatch.GetElapsedTime(start).TotalMicroseconds / FRAMES;
    }

    string Paste()
    {
        // Emptied first, or the letters of the round before would still fill the field.
        field.Text = "";
        field.OnKey(new KeyDown(SDL_Keycode.SDLK_V, SDL_Keymod.SDL_KMOD_CTRL, false));
        return field.Text;
    }

    // A text of another length than LIMIT gives NaN, and Min returns NaN if one value is NaN, so a
    // single failed paste spoils the result instead of passing as a fast one.
    static double BestOf(Func<string> take) => Enumerable.Range(0, ROUNDS).Min(_ =>
    {
        var start = Stopwatch.GetTimestamp();
        return take().Length == LIMIT ? Stopwatch.GetElapsedTime(start).TotalMicroseconds : double.NaN;
    });
}

folder.Delete(recursive: true);
