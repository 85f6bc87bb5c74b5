/*
 * Lists the sample popups and snack bars of the IGallerySamples classes that AppClasses finds,
 * with one button for each. A button keeps only a position: a click creates the samples anew and
 * takes the one at that position, so every opening gets a fresh configuration. For this the
 * samples must come in the same number and order each time. The two static methods need just a
 * container, so the samples can also be had without the buttons.
 */
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace Kavomi.Gallery;

/// <summary>A button for each sample popup and snack bar.</summary>
public sealed class GalleryPopups : Component
{
    private const float SECONDS_OF_WAITING = 4f;

    /// <summary>These have no way out for the user.</summary>
    private static readonly PopupType[] WAITING_TYPES =
    [
        PopupType.Loading, PopupType.ContentSaving, PopupType.LoadingIndicator, PopupType.SimulatedPageLoading,
        PopupType.VideoPublishingLoadingPage,
    ];

    [Expected] private RectTransform _buttonsParent = null!;
    [Expected] private OptionButton _button = null!;

    [Inject] private Container _container = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarManager _snackBarManager = null!;

    public static IEnumerable<PopupConfiguration> CreatePopups(Container services) =>
        CreateSamples(services).SelectMany(samples => samples.CreatePopups());

    public static IEnumerable<SnackBarConfiguration> CreateSnackBars(Container services) =>
        CreateSamples(services).SelectMany(samples => samples.CreateSnackBars());

    protected override void OnStarted()
    {
        // Index comes before the sorting, so that it is the place in the unsorted sequence, which
        // ElementAt counts in later. Numbered after sorting, the buttons would open the wrong
        // popups.
        foreach (var (index, popup) in CreatePopups(_container).Index().OrderBy(sample => sample.Item.PopupType.ToString()))
            AddButton(popup.PopupType.ToString(), () => Show(CreatePopups(_container).ElementAt(index)));
        foreach (var (index, bar) in CreateSnackBars(_container).Index())
            AddButton(bar.Type + " bar", () => _snackBarManager.Show(CreateSnackBars(_container).ElementAt(index)));
    }

    /// <summary>
    /// The container creates the classes, so their constructors can ask for services. Each
    /// enumeration makes new instances, so samples can't carry state from one click to the next.
    /// </summary>
    private static IEnumerable<IGallerySamples> CreateSamples(Container services) =>
        AppClasses.Of<IGallerySamples>().Select(type => (IGallerySamples)services.Create(type));

    private void AddButton(string text, Action action)
    {
        var button = _button.SceneObject.Copy(_buttonsParent).GetComponent<OptionButton>()!;
        button.NameText.Text = text;
        button.TargetButton.OnClick += action;
        // Switching on the copy lets the template itself stay hidden.
        button.SceneObject.SetActive(true);
    }

    private void Show(PopupConfiguration popup)
    {
        _popupManager.ShowPopup(popup);
        // Nothing in these popups lets the user leave, so they are closed by type after four
        // seconds of real time. Add a new popup of this sort to WAITING_TYPES, or it covers the
        // gallery for good.
        if (WAITING_TYPES.Contains(popup.PopupType))
            RoutineSource.Instance.ExecuteWithRealtimeDelay(SECONDS_OF_WAITING, () => _popupManager.ClosePopupByType(popup.PopupType));
    }
}
