/*
 * Shows the text settings bar and passes on the alignment the user picks. Show hands the current
 * alignment to the button without raising an event; a tap makes the button step on and raise
 * Clicked, which the panel forwards as AlignmentSelected.
 */
using Ravura.Models.ClientServer.Level.Full;
using UIManaging.Animated;

namespace UIManaging.Pages.PostRecordEditor.Captions;

/// <summary>The bar with alignment and colours, which stays above a keyboard on the screen.</summary>
public sealed class TextSettingsPanel : Component
{
    [Expected] private KeyboardAnchoredUiAnimator _animator = null!;
    [Expected] private TextAlignmentButton _alignmentButton = null!;

    public event Action<CaptionTextAlignment>? AlignmentSelected;

    public void Show(CaptionTextAlignment alignment)
    {
        SceneObject.SetActive(true);
        _alignmentButton.Setup(alignment);
    }

    public void Hide()
    {
        // The offset is put back to 0 at once, before the bar is switched off, so that it does not
        // keep its raised place.
        _animator.MoveInputFieldInstantly(0);
        SceneObject.SetActive(false);
    }

    protected override void OnCreated() => _alignmentButton.Clicked += alignment => AlignmentSelected?.Invoke(alignment);
}

/// <summary>Steps through left, centre and right.</summary>
public sealed class TextAlignmentButton : Component
{
    /// <summary>
    /// Indexed by the number of the alignment, so the order must match the enum's values.
    /// </summary>
    private static readonly string[] SYMBOLS = ["text-align-left", "text-align-center", "text-align-right"];

    [Expected] private Button _button = null!;
    [Expected] private Icon _icon = null!;

    private CaptionTextAlignment _alignment;

    public event Action<CaptionTextAlignment>? Clicked;

    public void Setup(CaptionTextAlignment alignment) => (_alignment, _icon.Symbol) = (alignment, SYMBOLS[(int)alignment]);

    protected override void OnCreated() => _button.OnClick += () =>
    {
        // Wraps round at the end: from 2 the next is (2 + 1) % 3 = 0. Setup stores the new value
        // first, so Clicked passes the new alignment.
        Setup((CaptionTextAlignment)(((int)_alignment + 1) % SYMBOLS.Length));
        Clicked?.Invoke(_alignment);
    };
}
