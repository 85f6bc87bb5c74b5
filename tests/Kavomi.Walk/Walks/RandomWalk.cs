using System.Numerics;
using Engine.Device;
using Navigation.Args;
using SDL;
using UIManaging.PopupSystem;

namespace Kavomi.Walk;

/// <summary>Taps, drags and types without any sense. Nothing may break by it, and there is always a way back to the feed.</summary>
internal sealed class RandomWalk : Walk
{
    private const int SEED = 20;
    private const int EXCURSIONS = 10;
    private const int ACTIONS_OF_EXCURSION = 200;
    private const int MOST_STEPS_BACK = 60;
    private const int MOST_FRAMES_BETWEEN = 4;

    private static readonly SDL_Keycode[] KEYS =
    [
        SDL_Keycode.SDLK_RETURN, SDL_Keycode.SDLK_TAB, SDL_Keycode.SDLK_BACKSPACE, SDL_Keycode.SDLK_SPACE,
        SDL_Keycode.SDLK_UP, SDL_Keycode.SDLK_DOWN, SDL_Keycode.SDLK_LEFT, SDL_Keycode.SDLK_RIGHT,
    ];

    private readonly Random _random = new(SEED);

    protected override void Run() => VisitAs("sunny", user =>
    {
        user.World.Set<Browser>(new NoBrowser());
        for (var excursion = 0; excursion < EXCURSIONS; excursion++)
        {
            Wander(user);
            user.TakePictureNow($"excursion-{excursion}");
            ReturnToFeed(user);
        }
    }, "--size", "270x480");

    private void Wander(User user)
    {
        // Frames follow each other without a pause, so that much happens before pages and answers have come.
        var usualTime = user.World.Clock.Source;
        user.World.Clock.Source = new FixedTimeSource(1.0 / 30);
        for (var action = 0; action < ACTIONS_OF_EXCURSION; action++)
        {
            Act(user);
            for (var frame = _random.Next(MOST_FRAMES_BETWEEN); frame > 0; frame--) user.Step();
        }

        user.World.Clock.Source = usualTime;
    }

    private void Act(User user)
    {
        var place = RandomPlace();
        switch (_random.Next(20))
        {
            case < 9 when FindButton() is { } button:
                Tap(user, button);
                break;
            case < 12:
                user.Finger.Tap(place);
                break;
            case < 16:
                user.Finger.Drag(place, RandomPlace());
                break;
            case 16:
                user.Finger.Type("me & you 🎉");
                break;
            case 17:
                user.Finger.Press(KEYS[_random.Next(KEYS.Length)]);
                break;
            default:
                user.Finger.Press(SDL_Keycode.SDLK_ESCAPE);
                break;
        }
    }

    private static void Tap(User user, Button button)
    {
        var texts = button.SceneObject.GetComponentsInChildren<Label>().Select(label => label.ShownText);
        Console.WriteLine($"tap {button.SceneObject.Name} {string.Join(' ', texts)}");
        user.Finger.Tap(button.SceneObject);
    }

    /// <summary>Escape leads back, and the questions that it raises have an answer that leads on.</summary>
    private void ReturnToFeed(User user)
    {
        for (var step = 0; step < MOST_STEPS_BACK && !IsInFeed(user); step++)
        {
            if (_random.Next(2) == 0 && user.Get<PopupManager>().IsAnyPopupOpen() && FindButton() is { } answer) Tap(user, answer);
            else user.PressEscape();
            user.Watch(0.3);
        }

        if (user.Pages!.IsCurrentPage(PageId.OnBoardingPage)) LogIn(user);
        else if (!user.Pages.IsCurrentPage(PageId.Feed)) user.Tap("Feed");
        user.WaitForPage(PageId.Feed);
    }

    private static bool IsInFeed(User user) => user.Pages is { IsChangingPage: false } pages
        && (pages.IsCurrentPage(PageId.Feed) || pages.IsCurrentPage(PageId.OnBoardingPage));

    private static void LogIn(User user)
    {
        user.Tap("Log in");
        user.Type("sunny");
        user.PressEnter();
        user.Type(SAMPLE_PASSWORD);
        user.PressEnter();
    }

    /// <summary>One of those that a finger would get to.</summary>
    private Button? FindButton()
    {
        var buttons = Target.All<Button>().Where(button => Reach.IsShown(button.SceneObject) && Reach.FindObstacle(button.SceneObject) is null).ToArray();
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
