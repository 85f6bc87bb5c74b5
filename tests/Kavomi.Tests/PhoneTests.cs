/*
 * Checks what PhoneLayer puts up for sharing, picking media and asking for permissions. The
 * constructor installs the layer in a fresh AppWorld, a Finger taps and presses keys, and the
 * callbacks write their results into _answers. The test runner makes a new instance for each test,
 * so no answers carry over from one to the next.
 */
using System.Numerics;
using Engine.Device;
using Engine.Input;
using Kavomi.Phone;
using SDL;

namespace Kavomi.Tests;

public sealed class PhoneTests : IDisposable
{
    /// <summary>
    /// A point outside the share panel; a tap here closes it without sharing.
    /// </summary>
    private static readonly Vector2 BESIDE = new(540, 1900);

    private readonly AppWorld _app = new();
    private readonly Finger _finger = new(World.Current);
    private readonly List<string> _answers = [];

    public PhoneTests() => PhoneLayer.Install();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Whoever_shares_or_picks_gets_an_answer_however_the_panel_closes()
    {
        Share();
        // The panel gets 30 steps to come up before the finger acts on it.
        _app.Step(30);
        _finger.Press(SDL_Keycode.SDLK_ESCAPE);
        Assert.Equal("NotShared", _answers[^1]);

        Share();
        _app.Step(30);
        _finger.Tap(BESIDE);
        _app.Step(30);
        Assert.Equal("NotShared", _answers[^1]);

        MediaGallery.Current.Pick(MediaKinds.Image, "", path => _answers.Add(path ?? "nothing"));
        _app.Step(30);
        _finger.Press(SDL_Keycode.SDLK_ESCAPE);
        Assert.Equal("nothing", _answers[^1]);

        // Two sheets are opened with no step between them, and then the whole layer is destroyed.
        // Both callbacks still have to be answered: three answers from above and these two make
        // five.
        Share();
        Share();
        World.Current.Scenes.FindComponent<PhoneLayer>()!.SceneObject.DestroyNow();
        Assert.Equal(5, _answers.Count);
    }

    [Fact]
    public void Who_comes_back_to_the_window_finds_the_files_that_were_put_into_the_gallery_meanwhile()
    {
        AddPicture("beach.png");
        _app.Step();
        MediaGallery.Current.Pick(MediaKinds.Image, "", path => _answers.Add(path ?? "nothing"));
        var panel = World.Current.Scenes.FindComponent<MediaPickerPanel>()!;
        _app.StepUntil(() => CountPictures() == 1);

        foreach (var (index, name) in new[] { "sea.png", "sun.png" }.Index())
        {
            AddPicture(name);
            // Stands for the user's return to the window, upon which the open panel has to look
            // for new files. One picture was there before, so the count is 2 after index 0 and 3
            // after index 1.
            World.Current.Activate();
            _app.StepUntil(() => CountPictures() == index + 2);
        }

        int CountPictures() => panel.SceneObject.GetComponentsInChildren<MediaPickerCell>().Length;

        static void AddPicture(string name) => MediaGallery.Current.Save(new Texture(8, 8).EncodePng(), "Holiday", name, null);
    }

    [Fact]
    public void A_copied_link_counts_as_shared()
    {
        Share();
        _app.Step(30);

        World.Current.Scenes.FindComponent<SharePanel>()!.Copy();
        _app.Step();

        Assert.Equal(["Shared"], _answers);
        Assert.Equal("https://kavomi.example/1", Clipboard.Current.Text);
    }

    [Fact]
    public async Task A_refused_permission_is_not_asked_for_again()
    {
        var asked = DevicePermissions.Current.Request(Permission.Contacts);
        _app.Step(30);
        _finger.Press(SDL_Keycode.SDLK_ESCAPE);

        // Checked before the await, because nothing steps the world during it and an open request
        // would wait for ever.
        Assert.True(asked.IsCompleted);
        Assert.False(await asked);
        Assert.False(DevicePermissions.Current[Permission.Contacts]);
        // The call may ask for permission, and still it has to fail at once. A second question
        // would leave the task open, as nobody answers it here.
        await Assert.ThrowsAsync<UnauthorizedAccessException>(() => AddressBook.Current.ReadAsync(asksForPermission: true));
    }

    private void Share() =>
        new ShareSheet().SetLink("https://kavomi.example/1").SetCallback(result => _answers.Add(result.ToString())).Open();
}
