/*
 * Turns a tap on a character's button into a change of who is being edited. OnClick writes the
 * sequence number to the level manager first, then moves the camera unless the button was set up
 * for the post-record editor, and raises ButtonClicked last, so that listeners find the new state
 * in place. The selection is not stored here but read from the level manager on each query. Init
 * has to come before the first tap, as the number is 0 until then.
 */
using Extensions;
using Modules.Amplitude;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>One character of the character switch.</summary>
public class CharacterSwitchButton : Component
{
    [Expected] private Button _button = null!;
    [Optional] private CharacterPortrait? _portrait;

    [Inject] protected ILevelManager LevelManager = null!;
    [Inject] private ICameraSystem _cameraSystem = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;

    private bool _isPostRecordEditor;

    public event Action? ButtonClicked;

    /// <summary>-1 for the group.</summary>
    public int TargetSequenceNumber { get; private set; }

    public bool IsSelected => LevelManager.EditingCharacterSequenceNumber == TargetSequenceNumber;

    public RectTransform Rect => SceneObject.Rect!;

    public void Init(int targetSequenceNumber, bool isPostRecordEditor) =>
        (TargetSequenceNumber, _isPostRecordEditor) = (targetSequenceNumber, isPostRecordEditor);

    public virtual void RefreshThumbnail() =>
        _portrait?.Show(LevelManager.GetRequiredTargetEvent().GetCharacterControllerBySequenceNumber(TargetSequenceNumber)?.Character);

    public void OnClick()
    {
        // A tap on the character already selected moves no camera, logs nothing and raises no
        // event.
        if (IsSelected) return;

        LevelManager.EditingCharacterSequenceNumber = TargetSequenceNumber;
        if (!_isPostRecordEditor) FocusCamera();
        ButtonClicked?.Invoke();
    }

    protected override void OnCreated() => _button.OnClick += OnClick;

    private void FocusCamera()
    {
        // Set before TargetCharacterAsset is read below. Where that is null, the camera frames the
        // group instead of following one character.
        LevelManager.TargetCharacterSequenceNumber = TargetSequenceNumber;
        _amplitudeManager.LogCharacterFocusChanged(TargetSequenceNumber);
        if (LevelManager.TargetCharacterAsset is { } character)
            _cameraSystem.SetTargets(character.LookAtBoneSceneObject, character.SceneObject, recenter: false);
        else _cameraSystem.SetGroupTargets(recenter: false);
    }
}

/// <summary>All characters at once.</summary>
public sealed class CharacterSwitchGroupButton : CharacterSwitchButton
{
    [Expected] private Icon _icon = null!;

    /// <summary>
    /// Three characters or more get the larger symbol: 3 &gt; 2 picks users-three-fill, while 2
    /// stays with users-fill.
    /// </summary>
    public override void RefreshThumbnail() =>
        _icon.Symbol = LevelManager.GetRequiredTargetEvent().CharactersCount() > 2 ? "users-three-fill" : "users-fill";
}
