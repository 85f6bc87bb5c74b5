/*
 * Slides a row of buttons so that the one being edited comes to rest in the chosen place. Button 0
 * is the group, and each later button has a sequence number one below its index. A drag moves the
 * strip freely; its end and the wheel go through Choose, which clicks a button. OnUpdate then
 * glides to the place given by the level manager's edited number, so a change made elsewhere moves
 * the strip too.
 */
using System.Numerics;
using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>A strip that is swiped or tapped to choose who is being edited: the group first, then each character.</summary>
public sealed class CharacterSwitch : Component, IBeginDragHandler, IDragHandler, IEndDragHandler, IWheelHandler
{
    private const float SLIDE_SPEED = 20f;
    private const float ARRIVED = 0.1f;

    [Expected] private RectTransform _panelRect = null!;
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private CharacterSwitchButton[] _characterButtons = [];

    /// <summary>There a choice changes only who is edited, and leaves target and camera alone.</summary>
    [Optional] private bool _isPostRecordEditor;

    [Inject] private ILevelManager _levelManager = null!;

    private bool _isDragged;

    public event Action? AnyButtonClicked;

    private int CharacterCount => _levelManager.TargetEvent?.CharactersCount() ?? 0;

    /// <summary>
    /// The group's -1 becomes 0, and sequence number 2 becomes 3.
    /// </summary>
    private int ChosenIndex => _levelManager.EditingCharacterSequenceNumber + 1;

    /// <summary>
    /// Needs at least two buttons, and the same gap between all of them.
    /// </summary>
    private float ToggleDistance => _characterButtons[1].Rect.AnchoredPosition.X - _characterButtons[0].Rect.AnchoredPosition.X;

    private float RestingX => -ChosenIndex * ToggleDistance;

    private float X
    {
        get => _panelRect.AnchoredPosition.X;
        set => _panelRect.AnchoredPosition = _panelRect.AnchoredPosition with { X = value };
    }

    public void OnBeginDrag(PointerData pointer) => _isDragged = true;

    /// <summary>
    /// The strip moves to the left of 0: three characters at a distance of 120 allow -360 to 0.
    /// </summary>
    public void OnDrag(PointerData pointer) => X = Math.Clamp(X + pointer.Delta.X, -CharacterCount * ToggleDistance, 0);

    public void OnEndDrag(PointerData pointer)
    {
        _isDragged = false;
        // Takes the nearest button, and the lower one at exactly half. At a distance of 120, X =
        // -200 gives 1.17 and so 2, while X = -180 gives exactly 1.
        Choose((int)MathF.Ceiling(-X / ToggleDistance - 0.5f));
    }

    public void OnWheel(PointerData pointer)
    {
        var notches = pointer.WheelNotches;
        // Only the sign counts, so a fast turn still moves one step. Positive Y goes towards the
        // group, positive X away from it.
        if (notches != Vector2.Zero) Choose(ChosenIndex + Math.Sign(notches.X - notches.Y));
    }

    protected override void OnCreated()
    {
        for (var i = 0; i < _characterButtons.Length; i++)
        {
            _characterButtons[i].Init(targetSequenceNumber: i - 1, _isPostRecordEditor);
            _characterButtons[i].ButtonClicked += () => AnyButtonClicked?.Invoke();
        }
    }

    protected override void OnEnabled()
    {
        _levelManager.CharactersPositionsSwapped += RefreshButtons;
        _levelManager.CharacterDestroyed += RefreshButtons;
        _levelManager.CharacterSpawned += OnCharactersChanged;
        _levelManager.CharacterReplaced += OnCharactersChanged;
        // If the component was disabled during a drag, the flag could still be set and would keep
        // the strip from sliding.
        _isDragged = false;
        RefreshButtons();
        // Jumps there, so that the strip doesn't glide in from an old place.
        X = RestingX;
    }

    protected override void OnDisabled()
    {
        _levelManager.CharacterReplaced -= OnCharactersChanged;
        _levelManager.CharacterSpawned -= OnCharactersChanged;
        _levelManager.CharacterDestroyed -= RefreshButtons;
        _levelManager.CharactersPositionsSwapped -= RefreshButtons;
    }

    protected override void OnUpdate()
    {
        if (_isDragged || X == RestingX) return;

        // Interpolation alone only creeps closer, so the last 0.1 is skipped, and the equality
        // above then ends the work. Min prevents overshooting in a slow frame: 0.1 s would give a
        // factor of 2.
        X = MathF.Abs(RestingX - X) <= ARRIVED ? RestingX : float.Lerp(X, RestingX, Math.Min(1, Time.DeltaTime * SLIDE_SPEED));
    }

    /// <summary>
    /// Bounded by the cast and not by the buttons: with two characters the indices 0 to 2 are
    /// allowed, which needs one button more than there are characters.
    /// </summary>
    private void Choose(int index) => _characterButtons[Math.Clamp(index, 0, CharacterCount)].OnClick();

    private void OnCharactersChanged(ICharacterAsset character) => RefreshButtons();

    private void RefreshButtons()
    {
        _canvasGroup.SetEnable(CharacterCount > 1);
        _panelRect.SceneObject.SetActive(CharacterCount > 1); // messages keep clear of what is there
        if (CharacterCount <= 1) return;

        for (var i = 0; i < _characterButtons.Length; i++)
        {
            // Includes the count itself, because the group takes index 0.
            _characterButtons[i].SetActive(i <= CharacterCount);
            _characterButtons[i].RefreshThumbnail();
        }
    }
}
