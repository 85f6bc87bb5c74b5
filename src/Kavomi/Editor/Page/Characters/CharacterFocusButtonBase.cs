using System.Numerics;
using Engine.Tweens;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>One choice of the focus panel; the chosen one grows and takes the selection colour.</summary>
public abstract class CharacterFocusButtonBase : Component
{
    private const float GROW_DURATION = 0.3f;

    [Expected] private Button _button = null!;
    [Expected] private Image _backgroundImage = null!;
    [Optional] private Vector3 _growScale = new(1.1f, 1.1f, 1f);
    [Optional] private Color _defaultColor = Color.WHITE;
    [Optional] private Color _selectedColor = new(0.698f, 0.553f, 0.945f);

    [Inject] protected ILevelManager LevelManager = null!;
    [Inject] protected ICameraSystem CameraSystem = null!;

    private Motion? _growTween;

    public event Action<CharacterFocusButtonBase>? Clicked;

    public bool IsSelected { get; private set; }

    /// <summary>-1 for the group.</summary>
    public abstract int TargetSequenceNumber { get; }

    /// <summary>Here the user says whom the camera follows. After changes of the cast the level decides.</summary>
    public abstract void FocusOnTarget();

    public virtual void SetSelected(bool isSelected)
    {
        IsSelected = isSelected;
        _backgroundImage.Color = isSelected ? _selectedColor : _defaultColor;
        _growTween?.Kill();
        _growTween = _backgroundImage.Transform.ScaleTo(isSelected ? _growScale : Vector3.One, GROW_DURATION).With(Ease.OutBack).Play();
    }

    protected override void OnCreated() => _button.OnClick += () => Clicked?.Invoke(this);
}
