/*
 * Plays random input against the running app and then finds the way back to the feed. Wander
 * repeats Act under a fixed clock with few or no frames in between, and puts the clock and
 * viewport back at its end, so ReturnToFeed works under usual conditions. Every choice draws from
 * the one _random, in both phases. Since some draws depend on which buttons are free, a seed
 * repeats a run only as long as the app shows the same things at the same steps.
 */
using System.Numerics;
using Engine.Device;
using Engine.Input;
using Engine.Windowing;
using Navigation.Args;
using SDL;
using UIManaging.PopupSystem;

namespace Kavomi.Walk;

/// <summary>Taps, drags and types without any sense, and then wants back to the feed.</summary>
internal sealed class RandomUser
{
    private const int USUAL_SEED = 20;
    /// <summary>
    /// With a wait of 0.3 after each step, 60 steps take 18 of the 30 seconds allowed in all; the
    /// rest is for taps, the login and page changes.
    /// </summary>
    private const int MOST_STEPS_BACK = 60;
    /// <summary>
    /// The upper bound of Next is exclusive, so 0 to 3 frames follow an action.
    /// </summary>
    private const int MOST_FRAMES_BETWEEN = 4;
    private const double LONGEST_WAY_BACK = 30;

    private const string UNFINISHED_VIDEO = "No, delete it";

    /// <summary>The feed's own button, and the answers with which one leaves an editor.</summary>
    private static readonly string[] WAYS_OUT = ["Feed", "Leave", "Undo changes and go back"];

    private static readonly SDL_Keycode[] KEYS =
    [
        SDL_Keycode.SDLK_RETURN, SDL_Keycode.SDLK_TAB, SDL_Keycode.SDLK_BACKSPACE, SDL_Keycode.SDLK_SPACE,
        SDL_Keycode.SDLK_UP, SDL_Keycode.SDLK_DOWN, SDL_Keycode.SDLK_LEFT, SDL_Keycode.SDLK_RIGHT,
    ];

    /// <summary>
    /// A SEED that is missing or no whole number gives 20. A draw added anywhere shifts all later
    /// ones.
    /// </summary>
    private readonly Random _random = new(int.TryParse(Environment.GetEnvironmentVariable("SEED"), out var seed) ? seed : USUAL_SEED);
    private readonly User _user;
    private int _texts;

    public RandomUser(User user)
    {
        _user = user;
        // Replaces the browser for the whole world, so a link that is hit by chance opens nothing
        // outside the app.
        user.World.Set<Browser>(new NoBrowser());
    }

    public void Wander(int actions)
    {
        // Frames follow each other without a pause, so that much happens before pages and answers have come.
        var (usualTime, usualSize) = (_user.World.Clock.Source, InputQueue.Current.Viewport);
        _user.World.Clock.Source = new FixedTimeSource(1.0 / 30);
        for (var action = 0; action < actions; action++)
        {
            Act();
            for (var frame = _random.Next(MOST_FRAMES_BETWEEN); frame > 0; frame--) _user.Step();
        }

        (_user.World.Clock.Source, InputQueue.Current.Viewport) = (usualTime, usualSize);
    }

    /// <summary>Escape leads back until the feed's button is there, and the questions that come up have an answer that leads on.</summary>
    public void ReturnToFeed()
    {
        using var time = new UserTime(_user);
        for (var step = 0; step < MOST_STEPS_BACK && !IsAtStart(); step++)
        {
            // A known way out comes first, then on a coin's toss any free button while a popup is
            // open, otherwise Escape. The toss keeps a popup that ignores one of the two from
            // using up all steps.
            if (FindWayOut() is { } wayOut) _user.Finger.Tap(wayOut);
            else if (_random.Next(2) == 0 && _user.Get<PopupManager>().IsAnyPopupOpen() && FindButton() is { } answer) Tap(answer);
            else _user.PressEscape();
            _user.Watch(0.3);
        }

        // Random taps can also log the user out, which is why the login page counts as an arrival
        // too.
        if (_user.Pages!.IsCurrentPage(PageId.OnBoardingPage)) new AccountUser(_user).LogIn("sunny");
        _user.WaitForPage(PageId.Feed);
        if (_user.Sees(UNFINISHED_VIDEO)) _user.Tap(UNFINISHED_VIDEO); // its editor was left while it was loading
        Walk.Expect(time.Seconds < LONGEST_WAY_BACK, $"to be in the feed within half a minute, not after {time.Seconds:F0} s");
    }

    /// <summary>
    /// Candidates come in the order of WAYS_OUT, so a "Feed" that can be reached wins over the
    /// answers.
    /// </summary>
    private static SceneObject? FindWayOut() => WAYS_OUT.SelectMany(text => ((Target)text).Candidates)
        .FirstOrDefault(found => Reach.IsShown(found) && Reach.FindObstacle(found) is null);

    private void Act()
    {
        var place = RandomPlace();
        // Of 20 numbers, 0 to 8 tap a button, 9 to 11 a place, 12 to 15 drag, and 16 to 19 have
        // one action each. With no free button the first case fails and 0 to 8 fall through to the
        // tap on a place.
        switch (_random.Next(20))
        {
            case < 9 when FindButton() is { } button:
                Tap(button);
                break;
            case < 12:
                _user.Finger.Tap(place);
                break;
            case < 16:
                _user.Finger.Drag(place, RandomPlace());
                break;
            case 16:
                _user.Finger.Type($"me & you {++_texts} 🎉"); // so that none is written twice
                if (_random.Next(2) == 0) _user.Finger.Press(SDL_Keycode.SDLK_RETURN);
                break;
            case 17:
                _user.Finger.Press(KEYS[_random.Next(KEYS.Length)]);
                break;
            case 18:
                Swipe(place, RandomPlace(), meanwhile: _random.Next(2) == 0 ? Minimize : Resize);
                break;
            default:
                _user.Finger.Press(SDL_Keycode.SDLK_ESCAPE);
                break;
        }
    }

    private void Swipe(Vector2 from, Vector2 to, Action meanwhile)
    {
        _user.Finger.Press(from);
        _user.Finger.MoveTo(Vector2.Lerp(from, to, 0.5f));
        // Runs while the finger is down and halfway, so focus or size changes in the middle of a
        // gesture.
        meanwhile();
        _user.Finger.MoveTo(to);
        _user.Finger.Release(to);
    }

    private void Minimize()
    {
        _user.World.SetFocus(false);
        // One frame has to pass without focus, or the app would see no change.
        _user.Step();
        _user.World.SetFocus(true);
    }

    private void Resize() => InputQueue.Current.Viewport = Viewport.For(_random.Next(100, 2000), _random.Next(100, 2000));

    private void Tap(Button button)
    {
        var texts = button.SceneObject.GetComponentsInChildren<Label>().Select(label => label.ShownText);
        // Written before the tap, so that the log names the button even if the tap throws.
        Console.WriteLine($"{_user.Pages?.CurrentPage?.Id}: tap {button.SceneObject.Name} {string.Join(' ', texts)}");
        _user.Finger.Tap(button.SceneObject);
    }

    private bool IsAtStart() => _user.IsAt(PageId.Feed) || _user.IsAt(PageId.OnBoardingPage);

    /// <summary>One of those that a finger would get to.</summary>
    private Button? FindButton()
    {
        var buttons = Reach.FindFreeButtons();
        return buttons.Length > 0 ? buttons[_random.Next(buttons.Length)] : null;
    }

    private Vector2 RandomPlace() => new Vector2(_random.NextSingle(), _random.NextSingle()) * Screen.SIZE;

    private sealed class NoBrowser : Browser
    {
        protected override void Show(Uri address)
        {
        }
    }
}
