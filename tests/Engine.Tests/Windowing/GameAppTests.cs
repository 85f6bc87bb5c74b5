/*
 * Runs a GameApp with an offscreen window and checks how it draws, rests and reacts to being
 * minimised. The tests move it by hand with RunFrame or Step, then read the state of its World, of
 * CanvasList.Current or of SDL. The screen saver setting and the event queue belong to SDL as a
 * whole, not to one app, and the "Graphics" collection keeps its classes from running side by
 * side.
 */
using Engine.UI;
using Engine.Windowing;
using SDL;

namespace Engine.Tests.Windowing;

[Collection("Graphics")]
public sealed class GameAppTests
{
    private const int FRAMES_UNTIL_REST = 40;

    /// <summary>Answers begin frames of their own, which draw nothing, and the program sleeps while nothing moves.</summary>
    [Fact]
    public void What_another_thread_brings_is_drawn_soon_however_still_the_screen_is()
    {
        using var app = new GameApp(
            new WorldSettings(WorldSettings.FindContent(), Path.GetTempPath(), new RealTimeSource()), new GameWindow("test", 108, 192, offscreen: true));
        // Answers 0 and 2 come at once, 1 and 3 after 40 still frames, so both a busy and a
        // resting program are tried.
        for (var answer = 0; answer < 4; answer++)
        {
            for (var frame = 0; frame < (answer % 2) * FRAMES_UNTIL_REST; frame++) app.RunFrame();
            var hasCome = false;
            _ = Task.Run(() => app.World.MainThread.Post(() => hasCome = CanvasList.Current.HasChanged = true));
            while (!hasCome) app.RunFrame();

            // Two frames are the limit for drawing the change, which is done once HasChanged is
            // false again.
            app.RunFrame();
            app.RunFrame();
            Assert.False(CanvasList.Current.HasChanged);
        }
    }

    /// <summary>As walks do, whose window nobody can minimise.</summary>
    [Fact]
    public void A_program_that_is_told_to_be_minimised_stays_so()
    {
        using var app = new GameApp(
            new WorldSettings(WorldSettings.FindContent(), Path.GetTempPath(), new RealTimeSource()), new GameWindow("test", 108, 192, offscreen: true));
        app.Step();
        app.World.SetFocus(false);

        // This step must not set the world back from the state of the window, which was never
        // minimised itself.
        app.Step();

        Assert.True(app.World.IsMinimized);
    }

    [Fact]
    public unsafe void The_screen_may_go_dark_while_the_program_is_minimised()
    {
        using var app = new GameApp(
            new WorldSettings(WorldSettings.FindContent(), Path.GetTempPath(), new RealTimeSource()), new GameWindow("test", 108, 192, offscreen: true));
        Assert.False(SDL3.SDL_ScreenSaverEnabled());

        Send(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
        Assert.True(SDL3.SDL_ScreenSaverEnabled());

        Send(SDL_EventType.SDL_EVENT_WINDOW_RESTORED);
        Assert.False(SDL3.SDL_ScreenSaverEnabled());

        void Send(SDL_EventType type)
        {
            // SDL copies the event into its queue, so a local is enough; the step that follows
            // lets the app read it.
            var happened = new SDL_Event { type = (uint)type };
            SDL3.SDL_PushEvent(&happened);
            app.Step();
        }
    }
}
