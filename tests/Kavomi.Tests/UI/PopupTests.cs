/*
 * Checks the rules of PopupManager itself, on a small scene and templates written out in the test,
 * so that no shipped popup has a say in them. The rules cover the queue, the order in depth, the
 * limit for each kind, closing and its callbacks, and the loading popup with its cancellation.
 * SamplePopup takes the place of two real kinds and reports through its configuration when it
 * appears. The helpers Dialog, Alert and Sheet build configurations, and Show sets one up before
 * showing it, while PushPopupToQueue takes a configuration directly.
 */
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Tests.UI;

public sealed class PopupTests : IDisposable
{
    /// <summary>
    /// The paths decide which popup a type gets, so SamplePopup is built for AlertPopup and
    /// AlertWithTitlePopup. Types without a document here cannot be set up, which one test relies
    /// on. The sort order, the colour and the delays are numbers that the tests below count on.
    /// </summary>
    private readonly AppWorld _app = AppWorld.WithDocuments(
        ("app/scenes/Main", """
            <scene name="Main">
              <canvas is="PopupManager PopupFactory" />
            </scene>
            """),
        ("app/templates/AlertPopup", """<template><rect is="SamplePopup" sort-order="5" /></template>"""),
        ("app/templates/DialogPopup", """
            <template>
              <rect is="DialogPopup"><button field="_yesButton" /><button field="_noButton" /></rect>
            </template>
            """),
        ("app/templates/SlowConnectionPopup", """
            <template><rect is="SlowConnectionPopup"><rect field="_bodyRect" /></rect></template>
            """),
        ("app/templates/LoadingPopup", """<template><rect is="LoadingPopup"><button is="WayOut" field="_wayOut" /></rect></template>"""),
        ("app/templates/AlertWithTitlePopup", """
            <template>
              <rect is="SamplePopup PopupMotion CanvasGroup" fade-in-delay="0.2"><add is="FadeStep" from="0" to="1" duration="0.5" /></rect>
            </template>
            """),
        ("app/templates/ActionSheetPopup", """
            <template>
              <rect is="ActionSheetPopup" main-button-color="#FF0000">
                <button field="_closeButton" /><button field="_backgroundButton" /><text field="_cancelButtonText" />
                <rect field="_buttonsParent">
                  <rect is="OptionButton" field="_buttonTemplate" active="false"><button field="TargetButton" /><text field="NameText" /></rect>
                </rect>
              </rect>
            </template>
            """));

    /// <summary>
    /// Initialised after _app, in the order of the fields, because the scene can be loaded only
    /// once the world exists.
    /// </summary>
    private readonly PopupManager _popups = World.Current.Scenes.Load("app/scenes/Main").Find<PopupManager>()!;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Waiting_popups_come_one_by_one()
    {
        // The open dialog holds the queue back, so none of the three alerts may appear yet.
        Show(Dialog("open"));
        var shown = new List<string>();
        foreach (var text in new[] { "1", "2", "3" }) _popups.PushPopupToQueue(Alert(text, shown));
        Assert.Empty(shown);

        _popups.ClosePopupByType(PopupType.Dialog);
        Assert.Equal(["1"], shown);

        // Closing one popup lets exactly one more through: the third still waits, behind the
        // second.
        _popups.ClosePopupByType(PopupType.AlertPopup);
        Assert.Equal(["1", "2"], shown);
    }

    [Fact]
    public void Nobody_waits_for_a_notice_that_only_stands_beside_the_page()
    {
        // This kind does not block the queue, so the alert pushed below appears at once although a
        // popup is open.
        Show(new InformationPopupConfiguration { PopupType = PopupType.SlowConnection });
        var shown = new List<string>();

        _popups.PushPopupToQueue(Alert("1", shown));

        Assert.Equal(["1"], shown);
    }

    [Fact]
    public void News_takes_the_keys_from_what_it_covers()
    {
        // Any selected object will do. It must lose the selection when the alert comes up, or keys
        // would still go to what lies beneath.
        EventSystem.Current.Select(_popups.SceneObject);

        _popups.PushPopupToQueue(Alert("1", []));

        Assert.Null(EventSystem.Current.Selected);
    }

    [Fact]
    public void Popups_that_wait_when_the_user_leaves_do_not_meet_the_next_one()
    {
        Show(Dialog("open"));
        var shown = new List<string>();
        _popups.PushPopupToQueue(Alert("1", shown));

        // Must come before the closing, because closing the dialog is what would bring up the
        // waiting alert.
        _popups.ClearUserData();
        _popups.CloseAllPopups();

        Assert.Empty(shown);
    }

    [Fact]
    public void What_still_goes_on_for_a_start_that_is_over_neither_closes_nor_shows_anything()
    {
        var (told, closed) = (new List<string>(), new List<object?>());
        Show(Dialog("open", closed.Add));
        // Kept from before the unloading, as code that is still running would hold it. The calls
        // after it must neither throw nor reach a callback.
        var open = _popups.GetComponentInChildren<DialogPopup>()!;
        World.Current.Scenes.Unload(_popups.SceneObject.Scene);

        open.Hide();
        _popups.ClosePopupByType(PopupType.Dialog);
        _popups.PushPopupToQueue(Alert("1", told));
        Show(Alert("2", told));

        Assert.Empty(told);
        Assert.Empty(closed);
    }

    [Fact]
    public void A_question_asked_in_a_popup_comes_before_it_whichever_kind_was_shown_first()
    {
        // Leaves a place for dialogs that was made before that of the sheet. If the places kept
        // the order of their making, the question below would lie behind the sheet.
        Show(Dialog("earlier"));
        _popups.CloseAllPopups();
        Show(Sheet(("Delete", null)));

        Show(Dialog("Really?"));

        // Later children are drawn over earlier ones, so the last child is the one in front.
        Assert.Equal("Dialog", _popups.Transform.Children[^1].SceneObject.Name);
    }

    [Fact]
    public void A_popup_with_an_order_of_its_own_lies_above_the_others()
    {
        Show(Alert("x", []));

        var container = _popups.Transform.Children.Single(child => child.SceneObject.Name == "AlertPopup");
        // The template asks for 5, and the manager raises that by 100.
        Assert.Equal(105, container.GetComponent<Canvas>()!.SortingOrder);
    }

    [Fact]
    public void The_fourth_of_a_kind_takes_the_place_of_the_newest()
    {
        var closed = new List<string>();
        foreach (var name in new[] { "1", "2", "3", "4" }) Show(Dialog(name, result => closed.Add(name)));

        _popups.CloseAllPopups();

        // Three of a kind can be open. The fourth takes the place of the third, whose OnClose is
        // not called, so 3 is missing from the list.
        Assert.Equal(["1", "2", "4"], closed);
        Assert.False(_popups.IsAnyPopupOpen());
    }

    [Fact]
    public void A_popup_that_closes_while_it_comes_up_is_gone_afterwards()
    {
        var closed = 0;
        // Appeared runs while the popup is being enabled, so Hide is called before ShowPopup has
        // returned. The popup must not be entered as open after that, and must answer exactly
        // once.
        Show(new SampleConfiguration { PopupType = PopupType.AlertPopup, Appeared = popup => popup.Hide(), OnClose = _ => closed++ });

        Assert.False(_popups.IsAnyPopupOpen());
        Assert.Equal(1, closed);
    }

    [Fact]
    public void A_popup_with_a_motion_answers_when_it_has_gone()
    {
        var closed = 0;
        var appeared = 0;
        Slow();
        // Three frames are a tenth of a second, less than the delay of 0.2 before the fade. The
        // popup has not appeared yet, so closing answers at once and Appeared stays uncalled.
        _app.Step(3);
        _popups.CloseAllPopups();
        Assert.Equal((0, 1), (appeared, closed));

        Slow();
        // Thirty frames cover the delay and the fade of 0.5 together, so the popup has now fully
        // appeared.
        _app.Step(30);
        _popups.CloseAllPopups();
        // A second call while the popup is fading out must not answer again. The count of closed
        // is still 1, from the first popup, because this one answers only when its motion is over.
        _popups.CloseAllPopups();
        Assert.Equal((1, 1), (appeared, closed));
        Assert.True(_popups.IsAnyPopupOpen());

        // Twenty frames are more than the 15 that a fade of half a second takes.
        _app.Step(20);
        Assert.Equal((1, 2), (appeared, closed));
        Assert.False(_popups.IsAnyPopupOpen());

        void Slow() => Show(
            new SampleConfiguration { PopupType = PopupType.AlertWithTitlePopup, Appeared = _ => appeared++, OnClose = _ => closed++ });
    }

    [Fact]
    public void A_failing_answer_does_not_keep_the_dialog_open()
    {
        // The callback throws during the closing. The exception has to end up in the log, and the
        // popup has to be taken off the open ones all the same.
        Show(Dialog("x", _ => throw new InvalidOperationException()));

        _popups.ClosePopupByType(PopupType.Dialog);

        Assert.False(_popups.IsAnyPopupOpen());
        Assert.Contains(_app.Logged, entry => entry.Kind == LogKind.Exception);
    }

    [Fact]
    public void A_sheet_shows_the_actions_of_this_time_only()
    {
        var chosen = "";
        Show(Sheet(("Edit", () => chosen = "Edit"), ("Delete", null), ("Share", null)));
        var buttons = World.Current.Scenes.Find("Main")!.Roots[0].GetComponentsInChildren<OptionButton>();
        Assert.Equal(["Edit", "Delete", "Share"], buttons.Select(button => button.NameText.Text));
        // Only the first action gets the main colour, which the template sets to #FF0000, the same
        // as Color(1, 0, 0).
        Assert.Equal([true, false, false], buttons.Select(button => button.NameText.Color == new Color(1, 0, 0)));

        buttons[0].TargetButton.OnClick.Invoke();
        Assert.Equal("Edit", chosen);

        _app.Step();
        Show(Sheet(("Leave", null)));
        // One action after three: the buttons of the first sheet must be gone, or Single would
        // fail.
        Assert.Single(World.Current.Scenes.Find("Main")!.Roots[0].GetComponentsInChildren<OptionButton>());
    }

    [Fact]
    public void Showing_what_was_not_made_ready_fails()
    {
        // No dialog was set up in this world, and there is no template for CrewSidebar. The first
        // fails on showing, the second already on setting up.
        Assert.Throws<InvalidOperationException>(() => _popups.ShowPopup(PopupType.Dialog));
        Assert.Throws<InvalidOperationException>(() => _popups.SetupPopup(new InformationPopupConfiguration { PopupType = PopupType.CrewSidebar }));
    }

    [Fact]
    public void Whoever_has_stopped_waiting_for_one_thing_waits_for_the_next_to_its_end()
    {
        var (first, second) = (new TaskCompletionSource<bool>(), new TaskCompletionSource<bool>());
        // Filled when the work is started, so that the test can see later which of the two waits
        // was cancelled.
        CancellationToken firstWait = default, secondWait = default;
        _ = _popups.ShowLoadingWhile("one", token =>
        {
            firstWait = token;
            return first.Task;
        });
        // Closing the popup counts as giving up and cancels the first token, but the first task
        // itself goes on.
        _popups.ClosePopupByType(PopupType.Loading);
        _ = _popups.ShowLoadingWhile("two", token =>
        {
            secondWait = token;
            return second.Task;
        });

        // The first work ends only now, while the popup belongs to the second. Its ending must not
        // close a popup of the same kind that it no longer owns.
        first.SetResult(true);
        _app.Step();
        Assert.True(_popups.IsPopupOpen(PopupType.Loading));
        Assert.True(firstWait.IsCancellationRequested);
        Assert.False(secondWait.IsCancellationRequested);

        second.SetResult(true);
        _app.Step();
        Assert.False(_popups.IsPopupOpen(PopupType.Loading));
    }

    [Fact]
    public void An_answer_has_a_place_in_the_popup_from_before_it_is_shown_until_it_has_gone()
    {
        // Appeared hands over the popup. It runs during Show, so the variable is set when Show
        // returns.
        SamplePopup? popup = null;
        var configuration = new SampleConfiguration { Appeared = shown => popup = (SamplePopup)shown, PopupType = PopupType.AlertPopup };
        Show(configuration);
        Assert.True(popup!.HasPlaceAtOnce);
        Assert.True(popup.HasPlace(configuration));

        popup.Hide();
        Assert.False(popup.HasPlace(configuration));
    }

    private static DialogPopupConfiguration Dialog(string title, Action<object?>? onClose = null) =>
        new() { PopupType = PopupType.Dialog, Title = title, OnClose = onClose };

    /// <summary>
    /// The text is noted when the popup appears and not when it is set up, so the list tells the
    /// order of appearance.
    /// </summary>
    private static SampleConfiguration Alert(string text, List<string> shown) =>
        new() { PopupType = PopupType.AlertPopup, Appeared = _ => shown.Add(text) };

    private static ActionSheetPopupConfiguration Sheet(params (string Text, Action? Action)[] actions) =>
        new() { PopupType = PopupType.ActionSheet, Variants = [.. actions.Select(action => KeyValuePair.Create(action.Text, action.Action))] };

    /// <summary>
    /// Leaves OnClose as it is, so a popup without a callback simply closes without telling the
    /// test.
    /// </summary>
    private void Show(PopupConfiguration configuration)
    {
        _popups.SetupPopup(configuration);
        _popups.ShowPopup(configuration.PopupType);
    }
}

public sealed class SampleConfiguration : PopupConfiguration
{
    public required Action<BasePopup> Appeared { get; init; }
}

public sealed class SamplePopup : BasePopup<SampleConfiguration>
{
    public bool HasPlaceAtOnce { get; private set; }

    /// <summary>
    /// Opens the protected check of the base class to the tests.
    /// </summary>
    public bool HasPlace(SampleConfiguration configuration) => IsShowing(configuration);

    /// <summary>
    /// Asks while the popup is still being configured, to prove that the configuration already
    /// counts as showing before the popup is enabled.
    /// </summary>
    protected override void OnConfigure(SampleConfiguration configuration) => HasPlaceAtOnce = HasPlace(configuration);

    /// <summary>
    /// Without a configuration there is nobody to tell, so enabling the bare template does nothing.
    /// </summary>
    protected override void OnEnabled() => Config?.Appeared(this);
}
