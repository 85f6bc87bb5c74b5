/*
 * Runs the popups of the gallery scene in a headless-style loop of frames and checks what a user
 * would see, press and get back. The constructor loads the scene and finds its PopupManager, and
 * each test then hands a configuration to Show, lets time pass with StepSeconds or _app.Step, and
 * looks at the components beneath the manager. Buttons are pressed by their text through Press, or
 * with a Finger where keys, drags or the place of a tap matter. Results reach a test through
 * callbacks in the configuration, or through _result, which Show fills when the configuration has
 * no OnClose of its own. Time moves only when a test steps it, so each wait must be stepped before
 * its outcome is checked.
 */
using System.Numerics;
using Common.Exceptions;
using Engine.Device;
using Engine.Input;
using Kavomi.Gallery;
using Ravura.Results;
using SDL;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Tests.UI;

/// <summary>The popups that ship with the program, in the gallery's scene.</summary>
public sealed class PopupKindTests : IDisposable
{
    /// <summary>
    /// Turns seconds into frames for StepSeconds. The waiting times in these tests hold only while
    /// one step of the world lasts a thirtieth of a second.
    /// </summary>
    private const int FRAMES_PER_SECOND = 30;

    private readonly AppWorld _app = new();
    private readonly PopupManager _popups;
    /// <summary>
    /// The result of the popup closed last, among those without an OnClose of their own. It is not
    /// reset between two calls of Show, so a test that shows several popups must read it before the
    /// next one closes.
    /// </summary>
    private object? _result;

    /// <summary>
    /// The field _app is initialised before this body runs, so the world exists when the scene is
    /// loaded. The manager can be found only after the load, and the first step lets the scene run
    /// one frame before a test touches it.
    /// </summary>
    public PopupKindTests()
    {
        World.Current.Scenes.Load("app/scenes/gallery");
        _popups = World.Current.Scenes.FindComponent<PopupManager>()!;
        _app.Step();
    }

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// Looks the scene up anew at each use instead of keeping the container, so a test that loads
    /// the gallery again does not hold on to a former one.
    /// </summary>
    private static Container Services => World.Current.Scenes.Find("Gallery")!.Container!;

    [Fact]
    public void Every_popup_template_has_a_sample_in_the_gallery()
    {
        // Types without a template are left out, because the factory could not build them. A new
        // type with a template fails this test until the gallery has a sample of it, and the
        // message lists the missing ones.
        var withTemplate = Enum.GetValues<PopupType>().Where(type => PopupFactory.GetPresetByType(type) is not null);

        var missing = withTemplate.Except(GalleryPopups.CreatePopups(Services).Select(popup => popup.PopupType)).ToArray();

        Assert.True(missing is [], $"No {nameof(IGallerySamples)} class has a sample of: {string.Join(", ", missing)}");
    }

    [Fact]
    public void Every_popup_comes_and_goes_without_an_error()
    {
        // The popups are shown one after the other in the same world, so whatever one leaves
        // behind can disturb those that follow.
        foreach (var popup in GalleryPopups.CreatePopups(Services))
        {
            Show(popup);
            _app.Step(5);
            Assert.True(_popups.IsPopupOpen(popup.PopupType));
            _popups.CloseAllPopups();
            _app.Step();
        }

        // The gallery has no server: the share popup cannot read its chats, the store the balance, nor the picker its characters.
        string[] withoutServer =
        [
            "PaginatedDataSource] Failed to get", "Failed to download User with", "Failed to load characters", "User not logged",
            "No main character found",
        ];
        // A logged text passes if it contains one of the fragments above. The rest is compared as
        // a list, so a failure prints the unexpected texts themselves.
        Assert.Empty(_app.Logged.Select(entry => entry.Text).Where(text => !withoutServer.Any(text.Contains)).ToArray());
        // Popups that leave with a motion need some time after CloseAllPopups. Without this second
        // their graphics could still be active in the check below.
        StepSeconds(1);
        Assert.DoesNotContain(_popups.GetComponentsInChildren<Graphic>(), graphic => graphic.SceneObject.IsActiveInHierarchy);
    }

    [Fact]
    public void Every_sheet_is_over_once_it_was_pulled_down()
    {
        var stillOpen = new List<PopupType>();
        foreach (var popup in GalleryPopups.CreatePopups(Services))
        {
            Show(popup);
            _app.Step(5);
            // Popups without a Sheet have nothing to pull down and are only opened and closed.
            if (_popups.GetComponentInChildren<Sheet>() is { } sheet)
            {
                sheet.Close();
                StepSeconds(1);
                // Collected instead of asserted, so that one run names all the types that stay
                // open and the list can be compared with the one exception.
                if (_popups.IsPopupOpen(popup.PopupType)) stillOpen.Add(popup.PopupType);
            }

            // Closes what the sheet has left open, so that the next round finds only its own
            // Sheet.
            _popups.CloseAllPopups();
            _app.Step();
        }

        // Whoever has opened the login closes it.
        Assert.Equal([PopupType.Login], stillOpen);
    }

    [Fact]
    public void A_dialog_without_texts_shows_its_own_again()
    {
        Show(new DialogPopupConfiguration { PopupType = PopupType.CameraPermission, Title = "Another title", YesButtonText = "Go" });
        _popups.CloseAllPopups();
        // The second configuration is of the same type but sets neither title nor button text. The
        // expected texts are those of the popup itself, so the ones written by the first
        // configuration must be put back, not merely overwritten when a new one is given.
        Show(new DialogPopupConfiguration { PopupType = PopupType.CameraPermission });

        var texts = Find<DialogPopup>().GetComponentsInChildren<Label>().Select(label => label.Text).ToArray();
        Assert.Contains("Let your character copy you", texts);
        Assert.Contains("Allow", texts);
        Assert.DoesNotContain("Go", texts);
    }

    [Fact]
    public void A_message_without_a_text_does_not_repeat_that_of_the_last_one()
    {
        Show(new InformationMessageConfiguration { PopupType = PopupType.Success, Title = "Wait", Description = "Still rendering" });
        _popups.CloseAllPopups();
        // Description stays unset here. The label must lose the former text although the new
        // configuration brings nothing to replace it.
        Show(new InformationMessageConfiguration { PopupType = PopupType.Success, Title = "Done" });

        Assert.DoesNotContain(Find<InformationMessage>().GetComponentsInChildren<Label>(), label => label.Text == "Still rendering");
    }

    [Fact]
    public void A_second_tap_does_not_pile_up_messages()
    {
        // The same text twice, then another one: a repeated message and a changed one must both
        // end up as the single message shown. Find would throw if there were two
        // InformationMessage components.
        foreach (var text in new[] { "Choose one", "Choose one", "Not this one" })
        {
            _popups.ShowPopup(new InformationMessageConfiguration { PopupType = PopupType.InformationMessage, Description = text });
            StepSeconds(1);
            Assert.Contains(Find<InformationMessage>().GetComponentsInChildren<Label>(), label => label.Text == text);
        }

        // The last message has then been up for 4.5 seconds. Had the earlier ones been queued
        // behind each other, one of them would still be open now.
        StepSeconds(3.5f);
        Assert.False(_popups.IsAnyPopupOpen());
    }

    [Fact]
    public void Leaving_an_editor_offers_only_what_can_be_done()
    {
        var helper = World.Current.Scenes.Find("Gallery")!.Container!.Resolve<PopupManagerHelper>();
        // Two of the four arguments are null, and just two options come out below: an action that
        // is not given gets no button, rather than a button that does nothing.
        helper.OpenStartOverLevelEditorPopup(() => { }, null, () => { }, null);
        _app.Step();

        var options = Find<ActionSheetPopup>().GetComponentsInChildren<OptionButton>().Select(button => button.NameText).ToArray();
        Assert.Equal(["Leave", "Save as draft and leave"], options.Select(option => option.Text));
        // Compares the colours by position, so only the first option, the one that loses the work,
        // may carry the alarm colour.
        Assert.Equal([true, false], options.Select(option => option.Color == Look.Current.GetColor("alarm")));
    }

    [Fact]
    public void Who_gives_few_stars_is_asked_what_could_be_better_and_can_write_it()
    {
        // ElementAt counts from zero, so index 0 is the shade and index 1 the lowest rating.
        const int FIRST_STAR = 1; // after the shade
        var browser = new NotedBrowser();
        // Must take the place of the Browser before the button is pressed, so that the address is
        // noted for the test and not opened on the machine.
        World.Current.Set<Browser>(browser);
        Show(new RateAppPopupConfiguration());
        Find<RateAppPopup>().GetComponentsInChildren<Button>().ElementAt(FIRST_STAR).OnClick.Invoke();

        // Sending a low rating opens a second popup, the dark dialog. The step after it lets that
        // one come up before its labels are read.
        Press("Send");
        _app.Step();

        var texts = Find<DialogDarkPopup>().GetComponentsInChildren<Label>().Select(label => label.Text);
        Assert.Contains("What could be better? Write to us.", texts);

        Press("Write to us");
        // Single also proves that the address was opened only once. Its subject has to be escaped,
        // with %20 for each blank.
        Assert.Equal("mailto:support@kavomi.example?subject=Kavomi%20app%20feedback", Assert.Single(browser.Opened).AbsoluteUri);
    }

    /// <summary>
    /// Below one megabyte the size is given in kB with 1000 to the megabyte, so 0.5 becomes 500 kB.
    /// 2.004 rounds to 2.00 and loses its decimals, while 63.5 keeps two of them.
    /// </summary>
    [Theory]
    [InlineData(0.5f, "500 kB")]
    [InlineData(2.004f, "2 MB")]
    [InlineData(63.5f, "63.50 MB")]
    public void Sizes_are_written_for_people(float megabytes, string text) => Assert.Equal(text, PopupManagerHelper.FormatSize(megabytes));

    [Fact]
    public void A_message_goes_by_itself_also_while_the_game_stands_still()
    {
        // With a scale of 0 the scaled game time stands still, so the message can go only if it
        // counts unscaled time. It is still there after 3 seconds and gone after 4.5, which leaves
        // its length some room between the two.
        Time.TimeScale = 0f;
        Show(new InformationMessageConfiguration { PopupType = PopupType.Success, Description = "Done" });

        StepSeconds(3);
        Assert.True(_popups.IsPopupOpen(PopupType.Success));

        StepSeconds(1.5f);
        Assert.False(_popups.IsPopupOpen(PopupType.Success));
    }

    [Fact]
    public void A_sheet_that_is_pulled_down_is_cancelled_and_comes_back_whole()
    {
        var finger = new Finger(World.Current);
        var cancelled = 0;
        // The second round shows the same kind of popup again after it was dragged away. Comparing
        // the count with the round proves exactly one cancel for each pull.
        for (var time = 1; time <= 2; time++)
        {
            Show(new ActionSheetPopupConfiguration { PopupType = PopupType.ActionSheet, Variants = [new("A", null)], OnCancel = () => cancelled++ });
            StepSeconds(1);
            // A panel at 0 is fully up. In the second round this fails if the sheet comes back at
            // the place where the finger has left it.
            Assert.Equal(0f, ((Sheet)Find<ActionSheetPopup>().GetComponent<Overlay>()!).Panel.AnchoredPosition.Y);

            finger.Drag(new Vector2(540, 320), new Vector2(540, 10));
            StepSeconds(1);
            Assert.Equal(time, cancelled);
            Assert.False(_popups.IsAnyPopupOpen());
        }
    }

    [Fact]
    public void The_back_key_answers_a_dialog_with_no_and_presses_the_only_button_but_chooses_among_no_answers()
    {
        var finger = new Finger(World.Current);
        var isConfirmed = false;
        Show(new AlertPopupConfiguration { PopupType = PopupType.AlertPopup, OnConfirm = () => isConfirmed = true });
        // An alert has one button, so the key counts as pressing it and OnConfirm runs.
        finger.Press(SDL_Keycode.SDLK_ESCAPE);
        Assert.True(isConfirmed);

        Show(new QuestionPopupConfiguration { PopupType = PopupType.Question, Answers = [new("A", null), new("B", null)] });
        finger.Press(SDL_Keycode.SDLK_ESCAPE);
        // Two answers are equal choices and neither means no, so the key must leave the question
        // open. It stays open beneath the dialog that follows, which then has to be the one to get
        // the key.
        Assert.True(_popups.IsPopupOpen(PopupType.Question));

        Show(new DialogPopupConfiguration { PopupType = PopupType.Dialog });
        finger.Press(SDL_Keycode.SDLK_ESCAPE);
        // Compares with false and not with null: the dialog must answer no, which differs from
        // closing without an answer.
        Assert.Equal(false, _result);
        Assert.False(_popups.IsPopupOpen(PopupType.Dialog));
    }

    [Fact]
    public void Answers_stand_below_each_other_only_while_one_is_too_long()
    {
        Assert.True(IsFirstAbove("Voir les brouillons", "Pas maintenant"));
        Assert.False(IsFirstAbove("Delete", "Keep"));
        // The long pair once more, after the short one: the layout must follow the texts in both
        // directions and not keep what an earlier dialog needed.
        Assert.True(IsFirstAbove("Voir les brouillons", "Pas maintenant"));

        bool IsFirstAbove(string yes, string no)
        {
            Show(new DialogDarkPopupConfiguration { PopupType = PopupType.DialogDark, YesButtonText = yes, NoButtonText = no });
            // A full second, so that the motion and the layout are over before the places are
            // measured.
            _app.Step(FRAMES_PER_SECOND);
            var (first, second) = (PlaceOf(yes), PlaceOf(no));
            _popups.CloseAllPopups();
            _app.Step();
            Assert.False(first.Overlaps(second));
            // The y axis points upwards, so the first button is above when its lower edge is
            // higher than the upper edge of the second.
            return first.YMin > second.YMax;
        }

        // Measures the whole button around the label and not the text alone. Single requires that
        // no other label of the dialog has the same text.
        Rect PlaceOf(string text) =>
            Find<DialogDarkPopup>().GetComponentsInChildren<Label>().Single(label => label.Text == text)
                .GetComponentInParent<Button>()!.SceneObject.Rect!.GetWorldRect();
    }

    [Fact]
    public void Enter_presses_the_only_button_but_chooses_among_no_answers()
    {
        var finger = new Finger(World.Current);
        // Each of these ends up with one button to press, by its kind or because only one text or
        // answer is given.
        PopupConfiguration[] withOneAnswer =
        [
            new AlertPopupConfiguration { PopupType = PopupType.AlertPopup },
            new QuestionPopupConfiguration { PopupType = PopupType.Question, Answers = [new("A", null)] },
            new DialogDarkPopupConfiguration { PopupType = PopupType.DialogDark, YesButtonText = "A" },
            new TaskInfoConfiguration(),
        ];
        foreach (var popup in withOneAnswer)
        {
            Show(popup);
            finger.Press(SDL_Keycode.SDLK_RETURN);
            _app.Step();
            Assert.False(_popups.IsPopupOpen(popup.PopupType));
        }

        // The same question with a second answer: Enter has no single button left to press, so
        // nothing may be chosen.
        Show(new QuestionPopupConfiguration { PopupType = PopupType.Question, Answers = [new("A", null), new("B", null)] });
        finger.Press(SDL_Keycode.SDLK_RETURN);
        _app.Step();
        Assert.True(_popups.IsPopupOpen(PopupType.Question));
    }

    [Fact]
    public void A_hasty_second_tap_does_not_reach_the_page()
    {
        var taps = 0;
        var page = World.Current.Scenes.Find("Gallery")!.Roots.First(root => root.Name == "Page");
        // The button is stretched over the whole page, so a tap at any place that the dialog lets
        // through would count.
        var button = SceneObject.CreateRect("Below", page.Transform).AddComponent<Button>();
        ((RectTransform)button.Transform).Stretch();
        button.OnClick += () => taps++;
        Show(new DialogPopupConfiguration { PopupType = PopupType.Dialog });
        StepSeconds(0.5f);

        var finger = new Finger(World.Current);
        // The place must be taken while the dialog is open, because the button cannot be found any
        // more once it has been answered.
        var yes = FindButton("Yes")!.GetComponent<Image>()!.Rect.GetWorldRect().Center;
        finger.Tap(yes);
        // The first tap has answered the dialog, so this one hits the place where the button was.
        // It must be swallowed although the page lies open there.
        finger.Tap(yes);
        Assert.Equal(0, taps);
        Assert.Equal(true, _result);

        // Half a second later the same tap reaches the page, so the protection ends by itself and
        // does not block the page for good.
        StepSeconds(0.5f);
        finger.Tap(yes);
        Assert.Equal(1, taps);
    }

    [Fact]
    public void A_question_answers_with_the_place_of_the_answer()
    {
        Show(Question("A", "B", "C"));
        _app.Step();
        Press("C");
        // The place counts from zero: C is the third answer and gives 2.
        Assert.Equal(2, _result);

        Show(Question("D", "E"));
        _app.Step();
        // Two answers after three: the buttons of the former question must be gone, or C would
        // still be listed.
        Assert.Equal(["D", "E"], Find<QuestionPopup>().GetComponentsInChildren<OptionButton>().Select(button => button.NameText.Text));

        QuestionPopupConfiguration Question(params string[] answers) =>
            new() { PopupType = PopupType.Question, Answers = [.. answers.Select(answer => KeyValuePair.Create(answer, (Action?)null))] };
    }

    /// <summary>
    /// The comparison minds upper and lower case, so "Secret" fails against "secret". A wrong
    /// password closes the popup too, but without calling OnSuccess.
    /// </summary>
    [Theory]
    [InlineData("secret", true)]
    [InlineData("Secret", false)]
    public void A_password_must_fit_letter_by_letter(string typed, bool isRight)
    {
        var isThrough = false;
        Show(new PasswordPopupConfiguration { PopupType = PopupType.Password, Password = "secret", OnSuccess = () => isThrough = true });
        Find<PasswordPopup>().GetComponentInChildren<InputField>()!.Text = typed;
        Press("OK");

        Assert.Equal(isRight, isThrough);
        Assert.False(_popups.IsAnyPopupOpen());
    }

    /// <summary>
    /// The three lengths lie on both sides of two limits: the way out appears between 4 and 6
    /// seconds, and the notice of a slow connection between 6 and 31.
    /// </summary>
    [Theory]
    [InlineData(4, false, false)]
    [InlineData(6, true, false)]
    [InlineData(31, true, true)]
    public void A_long_loading_offers_a_way_out_and_admits_after_half_a_minute_that_it_is_slow(int seconds, bool canLeave, bool isSlow)
    {
        var isCancelled = false;
        var overlay = new SimulatedPageLoadingPopupConfiguration("Setting the stage", "Loading") { CancelActionRequested = () => isCancelled = true };
        Show(overlay);
        StepSeconds(seconds);

        Assert.Equal(isSlow, _popups.IsPopupOpen(PopupType.SlowConnection));
        Assert.Equal(canLeave, HasButton("Cancel"));
        // Before the way out appears, the loading can only be ended by its owner, through Hide of
        // the configuration. That must not count as a cancel.
        if (canLeave) Press("Cancel");
        else overlay.Hide();
        // Leaves time for closing motions, and would also reveal a notice of a slow connection
        // that opens late, after the loading has ended.
        StepSeconds(10);

        Assert.Equal(canLeave, isCancelled);
        Assert.False(_popups.IsAnyPopupOpen());
    }

    [Fact]
    public void Pictures_behind_overlays_come_back_after_a_logout_has_cleared_the_cache()
    {
        var cache = new HashSet<string>();
        var ravura = StandIn<IRavura>.Create().OnGet(nameof(IRavura.Environment), () => QMEnvironment.Develop)
            .On(nameof(IRavura.HasImageCached), arguments => cache.Contains((string)arguments[0]!))
            .On(nameof(IRavura.FetchImageAsync), arguments =>
            {
                cache.Add((string)arguments[0]!);
                return Task.FromResult<Result>(new SuccessResult());
            });
        RandomBackground.PrefetchImages(ravura.Object);
        var pictures = cache.ToArray();

        cache.Clear();
        // Must ask the cache again for each picture. If the first call had noted the pictures as
        // fetched, the set would stay empty after the clearing.
        RandomBackground.PrefetchImages(ravura.Object);

        // Without this check two empty sets would be equal, and the test would pass with no
        // pictures at all.
        Assert.NotEmpty(pictures);
        Assert.Equal(pictures, cache);
    }

    [Fact]
    public void A_render_shows_its_part_of_the_way_and_can_be_cancelled_until_it_is_finished()
    {
        var isCancelled = false;
        var (isRendering, isFinished) = (false, false);
        // The getters read the two locals at each call, so the test moves the render on simply by
        // setting them.
        var render = StandIn<IVideoRenderingState>.Create().OnGet(nameof(IVideoRenderingState.IsRendering), () => isRendering)
            .OnGet(nameof(IVideoRenderingState.IsCanceled), () => false).OnGet(nameof(IVideoRenderingState.IsFinished), () => isFinished).Object;
        // The bar starts at 0.5 and the render fills the other 0.5. Progress 0.5 thus gives 0.5 +
        // 0.5 * 0.5 = 0.75, and progress 1.2 would give 1.1 but is held at 1.
        var overlay = new VideoPublishingLoadingPagePopupConfiguration("", "", render) { InitialValue = 0.5f, CancelActionRequested = () => isCancelled = true };
        overlay.SetMaxProgressValue(0.5f);
        Show(overlay);

        overlay.UpdateProgress(0.5f);
        Assert.Equal(0.75f, Find<ProgressBar>().Value);
        overlay.UpdateProgress(1.2f);
        Assert.Equal(1f, Find<ProgressBar>().Value);

        // The render has not begun, so there is nothing to stop yet. The wish is kept, the
        // callback waits, and the button disappears so that it cannot be pressed twice.
        Press("Cancel");
        StepSeconds(2);
        Assert.False(isCancelled);
        Assert.False(HasButton("Cancel"));

        // The wait is over when the film is ready.
        isFinished = true;
        overlay.UpdateProgress(1);
        // A render that begins now must not meet the old wish to cancel, because the finish has
        // ended it.
        isRendering = true;
        StepSeconds(0.1f);
        Assert.False(isCancelled);
    }

    [Fact]
    public void A_render_that_is_cancelled_too_early_stops_as_soon_as_it_has_begun()
    {
        var (isCancelled, isRendering) = (false, false);
        var render = StandIn<IVideoRenderingState>.Create().OnGet(nameof(IVideoRenderingState.IsRendering), () => isRendering)
            .OnGet(nameof(IVideoRenderingState.IsCanceled), () => false).OnGet(nameof(IVideoRenderingState.IsFinished), () => false).Object;
        Show(new VideoPublishingLoadingPagePopupConfiguration("", "", render) { CancelActionRequested = () => isCancelled = true });
        Press("Cancel");

        // The kept wish is carried out once IsRendering turns true, here within three frames, and
        // the popup closes with it.
        isRendering = true;
        StepSeconds(0.1f);
        Assert.True(isCancelled);
        Assert.False(_popups.IsAnyPopupOpen());
    }

    [Fact]
    public void Errors_while_loading_open_one_alert_that_leads_back()
    {
        var isCancelled = false;
        Show(new SimulatedPageLoadingPopupConfiguration("", "") { CancelActionRequested = () => isCancelled = true });
        var catcher = World.Current.Scenes.FindComponent<ExceptionCatcher>()!;
        catcher.TryCatchBlockTriggered();
        // Two errors in a row may open only one alert. A second one would still be open, or come
        // up from the queue, at the last check.
        catcher.TryCatchBlockTriggered();
        _app.Step();

        Press("Go back");

        Assert.True(isCancelled);
        Assert.False(_popups.IsAnyPopupOpen());
    }

    [Fact]
    public void Nobody_has_to_wait_for_the_end_of_a_slow_saving()
    {
        Show(new ContentSavingPopupConfiguration { PopupType = PopupType.ContentSaving });
        // Long enough for the button to appear. Press would throw on a button that is not there.
        StepSeconds(6);

        Press("Stop waiting");
        StepSeconds(1);

        Assert.False(_popups.IsAnyPopupOpen());
    }

    [Fact]
    public void Nobody_has_to_wait_for_a_stage_that_is_slow_to_come()
    {
        // The inner task never ends, so only the button can end the wait. The outer task is kept
        // and not awaited, since awaiting it here would block the steps that the popup needs.
        var stage = _popups.FetchForStage(Services.Resolve<LoadingOverlayLocalization>(), () => new TaskCompletionSource<int>().Task);
        StepSeconds(6);

        Press("Stop waiting");
        _app.Step();

        Assert.True(stage.IsCanceled);
        Assert.False(_popups.IsAnyPopupOpen());
    }

    [Fact]
    public void An_overlay_goes_with_the_scene_that_it_waits_for()
    {
        var overlay = new SimulatedPageLoadingPopupConfiguration("", "") { CancelActionRequested = () => { } };
        // The overlay waits for a scene of this name. Loading the gallery instead must leave it
        // open, even a second later.
        overlay.HideAfterSceneSwitch(["Stage"]);
        Show(overlay);

        World.Current.Scenes.Load("app/scenes/gallery");
        StepSeconds(1);
        Assert.True(_popups.IsPopupOpen(PopupType.SimulatedPageLoading));

        overlay.HideAfterSceneSwitch(["Gallery"]);
        World.Current.Scenes.Load("app/scenes/gallery");
        // The overlay outlives the arrival of the scene a little: still open after 12 frames, gone
        // after 18.
        StepSeconds(0.4f);
        Assert.True(_popups.IsPopupOpen(PopupType.SimulatedPageLoading));
        StepSeconds(0.2f);
        Assert.False(_popups.IsPopupOpen(PopupType.SimulatedPageLoading));
    }

    /// <summary>
    /// Keeps an OnClose that the test has set and otherwise records the result in _result. The
    /// configuration has to be set up before its type is shown, because ShowPopup gets only the
    /// type and takes what was made ready for it.
    /// </summary>
    private void Show(PopupConfiguration configuration)
    {
        configuration.OnClose ??= result => _result = result;
        _popups.SetupPopup(configuration);
        _popups.ShowPopup(configuration.PopupType);
    }

    /// <summary>
    /// The cast cuts off parts of a frame, so 3.5 seconds are 105 frames and anything below a
    /// thirtieth of a second is none.
    /// </summary>
    private void StepSeconds(float seconds) => _app.Step((int)(seconds * FRAMES_PER_SECOND));

    /// <summary>
    /// Throws when there is none or more than one, so each use also checks that the component
    /// exists once beneath the manager.
    /// </summary>
    private T Find<T>() where T : Component => _popups.GetComponentsInChildren<T>().Single();

    private bool HasButton(string text) => FindButton(text) is not null;

    /// <summary>
    /// Invokes the handler directly, without a pointer, so nothing that lies over the button can
    /// stop it. Throws when no active button has the text.
    /// </summary>
    private void Press(string text) => FindButton(text)!.OnClick.Invoke();

    /// <summary>
    /// The text must match a label somewhere beneath the button exactly. Buttons that are not
    /// active in the hierarchy are passed over, and the first match wins.
    /// </summary>
    private Button? FindButton(string text) => _popups.GetComponentsInChildren<Button>()
        .FirstOrDefault(
            button => button.SceneObject.IsActiveInHierarchy && button.GetComponentsInChildren<Label>().Any(label => label.Text == text));
}
