using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>One character of the event, as a portrait that can be tapped.</summary>
public abstract class BaseCharacterSelectionElement : Component
{
    public event Action<long>? OnClickedEvent;

    [Expected] public AssetThumbnail Thumbnail { get; private set; } = null!;

    public CharacterInfo? Character { get; set; }

    public virtual void SetActive(bool value) => Thumbnail.SceneObject.SetActive(value);

    protected void InvokeOnClickedEvent()
    {
        if (Character is not null) OnClickedEvent?.Invoke(Character.Id);
    }
}

/// <summary>Takes its character out of the event; without one it is an empty place.</summary>
public sealed class CharacterSelectionButton : BaseCharacterSelectionElement
{
    [Expected] private Button _button = null!;

    public override void SetActive(bool value)
    {
        base.SetActive(value);
        _button.Interactable = value;
    }

    protected override void OnCreated() => _button.OnClick += InvokeOnClickedEvent;
}

/// <summary>Chooses its character as the one to be replaced.</summary>
public sealed class CharacterSelectionToggle : BaseCharacterSelectionElement
{
    [Expected] public Toggle Toggle { get; private set; } = null!;

    public override void SetActive(bool value)
    {
        base.SetActive(value);
        Toggle.Interactable = value;
        SceneObject.SetActive(value);
    }

    protected override void OnCreated() => Toggle.OnValueChanged += isOn =>
    {
        if (isOn) InvokeOnClickedEvent();
    };
}
