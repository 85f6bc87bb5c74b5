/*
 * Edits one caption on a screen copy and writes it back on confirmation. The Start methods go
 * through TryShow, which refuses while the panel is open, then pauses the scene's caption and
 * loads the copy; after that ShowInputField or the transform editor takes over. Text ends in
 * Confirm, a drag in OnTransformChangesCompleted. Saving, removing and discarding pass through
 * Hide, which resumes the caption. _inputFieldAdapter marks the current opening, and _caption is
 * null for a new caption or a removed one.
 */
using System.Numerics;
using Common;
using Extensions;
using Modules.ContentModeration;
using Modules.InputHandling;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LocalStorage;
using Ravura.Models.ClientServer.Level.Full;
using UIManaging.Common.InputFields;

namespace UIManaging.Pages.PostRecordEditor.Captions;

/// <summary>
/// Writes, restyles, moves and deletes one caption of the target event. The caption in the scene is hidden meanwhile, and a copy on
/// the screen is edited; the event hears of it only when the user confirms.
/// </summary>
public sealed class CaptionsPanel : Component
{
    private const long DEFAULT_FONT_ID = 1;
    private const int CHARACTER_LIMIT = 500;
    /// <summary>
    /// Records keep font size and rotation as whole thousandths: 12.5 degrees is stored as 12500.
    /// </summary>
    private const float THOUSANDTHS = 1000;

    [Expected] private Button _discardButton = null!;
    [Expected] private Button _confirmButton = null!;
    [Expected] private CaptionInputField _inputField = null!;
    [Expected] private EditableCaptionView _captionView = null!;
    [Expected] private CaptionProjectionToScreenHelper _captionProjectionToScreenHelper = null!;
    [Expected] private SizeAdjuster _sizeAdjuster = null!;
    [Expected] private DeleteCaptionArea _deleteCaptionArea = null!;
    [Expected] private FontColorsPresenter _fontColorsPresenter = null!;
    [Expected] private TextSettingsPanel _textSettingsPanel = null!;
    [Expected] private CaptionTransformEditor _captionTransformEditor = null!;
    [Expected] private SceneObject[] _textModeObjects = [];
    [Expected] private SceneObject[] _transformModeObjects = [];

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private InputFieldAdapterFactory _inputFieldAdapterFactory = null!;
    [Inject] private TextContentValidator _textContentValidator = null!;
    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;

    /// <summary>One for each opening; null while hidden.</summary>
    private IInputFieldAdapter? _inputFieldAdapter;

    /// <summary>Null while a new one is written.</summary>
    private CaptionFullInfo? _caption;

    public event Action? CaptionPanelOpening;
    public event Action? Opened;
    public event Action? Closed;

    public enum CaptionEditingMode
    {
        None = 0,
        Text = 1,
        Transform = 2,
    }

    public bool IsShown => SceneObject.IsActiveInHierarchy;

    public CaptionEditingMode EditingMode
    {
        get;
        private set
        {
            field = value;
            // None switches both sets off. An object in both sets would follow the second loop, so
            // the sets must not overlap.
            foreach (var part in _textModeObjects) part.SetActive(value == CaptionEditingMode.Text);
            foreach (var part in _transformModeObjects) part.SetActive(value == CaptionEditingMode.Transform);
        }
    }

    public void StartNewCaptionCreation()
    {
        if (TryShow(null)) ShowInputField("");
    }

    public void StartCaptionTextEditing(long captionId)
    {
        var caption = _levelManager.GetRequiredTargetEvent().GetCaption(captionId);
        if (caption is not null && TryShow(caption)) ShowInputField(caption.Text ?? "");
    }

    /// <summary>Goes on with the fingers that are on the screen already.</summary>
    public void StartTransformEditing(long captionId)
    {
        if (_levelManager.GetRequiredTargetEvent().GetCaption(captionId) is not { } caption || !TryShow(caption)) return;

        EditingMode = CaptionEditingMode.Transform;
        _captionTransformEditor.Run();
    }

    /// <summary>Closes the panel and leaves the event as it is.</summary>
    public void Hide()
    {
        // No adapter means there is no opening to close, so a second call does nothing and raises
        // no Closed.
        if (_inputFieldAdapter is null) return;

        _backButtonEventHandler.RemoveButton(_inputField.SceneObject);
        // Clearing the adapter this early makes a Confirm that is still waiting, or one set off by
        // the steps below, return without saving.
        Cleanup();
        _captionTransformEditor.Stop();
        _sizeAdjuster.Hide();
        _textSettingsPanel.Hide();
        EditingMode = CaptionEditingMode.None;
        SceneObject.SetActive(false);
        // A new caption has nothing to resume, and RemoveAndHide has cleared the field beforehand.
        if (_caption is not null) _levelManager.ResumeCaption(_caption.Id);
        Closed?.Invoke();
    }

    protected override void OnCreated()
    {
        _discardButton.OnClick += Hide;
        _confirmButton.OnClick += OnConfirm;
        _captionView.EditButtonClicked += ShowInputField;
        _sizeAdjuster.SizeChanged += SetFontSize;
        _fontColorsPresenter.ColorPicked += SetColor;
        _textSettingsPanel.AlignmentSelected += SetAlignment;
        _captionTransformEditor.Completed += OnTransformChangesCompleted;
    }

    protected override void OnDestroyed() => Cleanup();

    private void Cleanup()
    {
        _inputFieldAdapter?.Dispose();
        _inputFieldAdapter = null;
    }

    private bool TryShow(CaptionFullInfo? caption)
    {
        if (IsShown) return false;

        // Raised before anything is shown or changed, whereas Opened follows once the copy is
        // filled.
        CaptionPanelOpening?.Invoke();
        SceneObject.SetActive(true);
        // Comes before the copy is placed, because positions are fractions of this canvas.
        _captionProjectionToScreenHelper.Init();
        _inputFieldAdapter = _inputFieldAdapterFactory.CreateInstance(_inputField, richTextSupport: false);
        _inputFieldAdapter.OnKeyboardStatusChanged += OnKeyboardStatusChanged;
        _inputField.CharacterLimit = CHARACTER_LIMIT;

        _caption = caption;
        if (caption is not null) _levelManager.PauseCaption(caption.Id);
        // One path serves both cases: a null caption falls through to the defaults, which put an
        // empty, unrotated white text in the centre.
        _captionView.Text = caption?.Text ?? "";
        _captionView.SetNormalizedPosition(caption?.GetNormalizedPosition() ?? new Vector2(0.5f));
        _captionView.SetRotation(caption?.RotationDegrees / THOUSANDTHS ?? 0);
        SetFontSize(caption?.FontSize / THOUSANDTHS ?? Constants.Captions.DEFAULT_FONT_SIZE);
        SetAlignment(caption?.TextAlignment ?? CaptionTextAlignment.Center);
        SetColor(caption?.GetTextColor() ?? Color.WHITE);
        Opened?.Invoke();
        return true;
    }

    private void ShowInputField(string text)
    {
        // The edit button can lead here in the middle of transform mode.
        _captionTransformEditor.Stop();
        EditingMode = CaptionEditingMode.Text;
        _inputField.FontSize = _captionView.FontSize;
        _inputField.SetParsedText(text);
        _inputFieldAdapter!.ActivateInputField();
        // Measured on the field's own text, as parsing may change the length of what was passed
        // in.
        _inputFieldAdapter.CaretPosition = _inputField.Text.Length;
        _sizeAdjuster.Show(Constants.Captions.FONT_SIZE_MIN, Constants.Captions.FONT_SIZE_MAX, _captionView.FontSize);
        _textSettingsPanel.Show(_captionView.Alignment);
        _fontColorsPresenter.Initialize(_captionView.Color.ToHexRgb());
        // Going back confirms like the button does; _discardButton is the way to drop changes.
        _backButtonEventHandler.AddButton(_inputField.SceneObject, OnConfirm, persistent: true);
    }

    private void SetFontSize(float size)
    {
        _captionView.SetFontSize(size);
        _inputField.FontSize = size;
    }

    private void SetColor(Color color)
    {
        _captionView.SetColor(color);
        _inputField.TextLabel.Color = color;
    }

    private void SetAlignment(CaptionTextAlignment alignment)
    {
        _captionView.SetAlignment(alignment);
        _inputField.SetAlignment(alignment.ToRichTextAlignment());
    }

    private void OnKeyboardStatusChanged(KeyboardStatus status)
    {
        // A canceled keyboard confirms as well, so closing it keeps the text.
        if (status is KeyboardStatus.Done or KeyboardStatus.Canceled) OnConfirm();
    }

    private void OnConfirm() => _confirmButton.Run(Confirm);

    private async Task Confirm()
    {
        if (_inputFieldAdapter is not { } opening) return;

        var typed = opening.Text;
        if (string.IsNullOrWhiteSpace(typed))
        {
            // Confirming blank text deletes an existing caption; a new one is just dropped.
            RemoveAndHide();
            return;
        }

        // Who types on while the server checks isn't done yet.
        var isAllowed = await _textContentValidator.ValidateTextContent(typed);
        // Closing or reopening the panel changes the adapter, and typing changes the text: with
        // "Hi" sent and "Hi!" now in the field nothing is saved, and the panel stays open for
        // another confirmation.
        if (!isAllowed || opening != _inputFieldAdapter || opening.Text != typed) return;

        // SaveAndHide takes the size from the copy, so the size that the field shows must get
        // there first.
        _captionView.SetFontSize(_inputField.ShownFontSize);
        SaveAndHide(_inputField.GetParsedText().Trim());
    }

    private void OnTransformChangesCompleted()
    {
        if (_deleteCaptionArea.IsCaptionInsideArea)
        {
            RemoveAndHide();
            return;
        }

        // The caption exists here, since transform mode starts from StartTransformEditing alone.
        // The position is clamped to between 0 and 1, so a caption dragged past the picture is
        // stored at its edge.
        _caption!.SetNormalizedPosition(_captionProjectionToScreenHelper.GetCameraSpaceLocalPositionNormalized(_captionView.RectTransform));
        _caption!.RotationDegrees = (int)MathF.Round(_captionView.RotationEulerAngle * THOUSANDTHS);
        SaveAndHide(_caption.Text);
    }

    private void RemoveAndHide()
    {
        if (_caption is not null) _levelManager.RemoveCaption(_caption.Id);
        // Cleared before Hide, which would otherwise resume a caption that is gone.
        _caption = null;
        Hide();
    }

    private void SaveAndHide(string text)
    {
        // Position and rotation are not touched here: the transform path sets them beforehand, and
        // a text edit leaves the record's values as they are.
        var caption = _caption ?? CreateNewCaption();
        caption.Text = text;
        caption.FontSize = (int)MathF.Round(_captionView.FontSize * THOUSANDTHS);
        caption.TextColorRgb = _captionView.Color.ToHexRgb();
        caption.TextAlignment = _captionView.Alignment;
        // Tests the field, as the local is not null by now. The field stays null after adding, so
        // Hide does not try to resume the new caption.
        if (_caption is null) _levelManager.AddCaption(caption);
        else _levelManager.RefreshCaption(caption);
        Hide();
    }

    private static CaptionFullInfo CreateNewCaption()
    {
        var caption = new CaptionFullInfo { Id = LocalStorageManager.GetNextLocalId(nameof(CaptionFullInfo)), FontId = DEFAULT_FONT_ID };
        caption.SetNormalizedPosition(new Vector2(0.5f));
        return caption;
    }
}
