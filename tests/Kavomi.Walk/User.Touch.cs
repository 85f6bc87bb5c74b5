using System.Numerics;
using Engine.Device;
using Engine.Input;
using Engine.Windowing;
using Modules.InputHandling;
using SDL;

namespace Kavomi.Walk;

internal sealed partial class User
{
    private const int DRAG_STEPS = 8;
    private const float STILL_DISTANCE = 0.5f;
    private const double REVEAL_SECONDS = 0.2;

    /// <summary>For what the other steps cannot do; it waits for nothing.</summary>
    public Finger Finger => new(World);

    public void Tap(Target target) => Finger.Tap(Locate(target));

    public void Tap<T>(Func<T, bool>? fits = null) where T : Component => Tap(Target.Of(fits));

    public void GoBack() => Tap<NavigationBackButton>();

    /// <summary>Keeps the finger down while something else is done, such as <see cref="Watch"/>.</summary>
    public void Hold(Target target, Action meanwhile)
    {
        var middle = Locate(target);
        Finger.Press(middle);
        meanwhile();
        Finger.Release(middle);
    }

    /// <param name="way">In units of the screen, y up.</param>
    public void Drag(Target target, Vector2 way)
    {
        var middle = Locate(target);
        Drag(middle, middle + way);
    }

    public void Drag(Vector2 from, Vector2 to)
    {
        WaitForCalm();
        Finger.Press(from);
        for (var step = 1; step <= DRAG_STEPS; step++) Finger.MoveTo(Vector2.Lerp(from, to, step / (float)DRAG_STEPS));
        Finger.Release(to);
    }

    /// <summary>Pushes what is on the screen up by a third of it.</summary>
    public void SwipeUp() => Drag(Screen.SIZE * new Vector2(0.5f, 1 / 3f), Screen.SIZE * new Vector2(0.5f, 2 / 3f));

    /// <summary>Two fingers around a point spread by a factor, and turn against the clock.</summary>
    public void Pinch(Vector2 middle, float factor, float degrees = 0)
    {
        var (first, second, offset) = (new Finger(World, 1), new Finger(World, 2), new Vector2(100, 0));
        WaitForCalm();
        first.Press(middle + offset);
        second.Press(middle - offset);
        var now = offset;
        for (var step = 1; step <= DRAG_STEPS; step++)
        {
            var progress = step / (float)DRAG_STEPS;
            now = Vector2.Transform(
                offset * float.Lerp(1, factor, progress), Matrix3x2.CreateRotation(float.DegreesToRadians(degrees * progress)));
            InputQueue.Current.Add(new PointerMoved(1, InputQueue.Current.Viewport.ToWindow(middle + now)));
            second.MoveTo(middle - now);
        }

        first.Release(middle + now);
        second.Release(middle - now);
    }

    /// <summary>Waits until a field has the cursor.</summary>
    public void Type(string text)
    {
        WaitUntil(() => EventSystem.Current.Selected?.GetComponent<IKeyHandler>() is not null, "a field with the cursor");
        Finger.Type(text);
    }

    public void Press(SDL_Keycode key, SDL_Keymod modifiers = SDL_Keymod.SDL_KMOD_NONE)
    {
        WaitForCalm();
        Step(); // the key of the frame in which a popup has gone was meant for that
        Finger.Press(key, modifiers);
        Step();
    }

    public void PressEnter() => Press(SDL_Keycode.SDLK_RETURN);

    public void PressEscape() => Press(SDL_Keycode.SDLK_ESCAPE);

    public void Erase(int letters)
    {
        for (var i = 0; i < letters; i++) Finger.Press(SDL_Keycode.SDLK_BACKSPACE);
    }

    /// <summary>Writes a text in place of the one that a field has.</summary>
    public void Fill(Target field, string text)
    {
        Tap(field);
        Press(SDL_Keycode.SDLK_A, SDL_Keymod.SDL_KMOD_CTRL);
        Erase(1); // so that the same text once more is a change, too
        Type(text);
    }

    /// <summary>The next file picker answers with this file at once; null stands for "nothing chosen".</summary>
    public void AnswerNextPicker(string? file)
    {
        var usual = MediaGallery.Current.ShowPicker;
        MediaGallery.Current.ShowPicker = (_, _) =>
        {
            MediaGallery.Current.ShowPicker = usual;
            return Task.FromResult(file);
        };
    }

    /// <summary>Waits until the target stands still where a finger gets to it, scrolling it into sight if need be.</summary>
    public Vector2 Locate(Target target)
    {
        Vector2? before = null;
        if (!TryWait(StandsFree, Patience)) throw new TimeoutException($"Cannot touch {target}: {Explain(target)}.");

        Tell($"touch {target}");
        return before!.Value;

        bool StandsFree()
        {
            var free = IsCalm() ? FindFree(target) : null;
            Vector2? now = free == null ? null : Reach.MiddleOf(free);
            var isStill = now is { } here && before is { } there && Vector2.Distance(here, there) < STILL_DISTANCE
                && !EventSystem.Current.IsHasty(here);
            before = now;
            return isStill;
        }
    }

    private static SceneObject? FindFree(Target target)
    {
        var shown = target.Candidates.Where(Reach.IsShown).ToArray();
        if (shown.LastOrDefault(candidate => Reach.FindObstacle(candidate) is null) is { } free) return free;

        if (shown is [.., var last] && Reach.FindHidingList(last) is { IsTweening: false } list) list.Reveal(last.Rect!, REVEAL_SECONDS);
        return null;
    }

    private string Explain(Target target)
    {
        if (!IsCalm()) return "the page is still changing";

        var shown = target.Candidates.LastOrDefault(Reach.IsShown);
        return shown == null ? "it is not there" : Reach.FindObstacle(shown) ?? "it doesn't stand still";
    }

    private bool IsCalm() => Pages is not { IsChangingPage: true } && !EventSystem.Current.IsIgnoringPresses;

    private void WaitForCalm()
    {
        if (!TryWait(IsCalm, Patience)) throw new TimeoutException("The page is still changing.");
    }
}
