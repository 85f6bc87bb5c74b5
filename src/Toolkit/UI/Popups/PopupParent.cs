/*
 * Keeps a map from popup type to the RectTransform that a screen offers for it. A PopupParent
 * registers itself when it is created and unregisters when it is destroyed; TryGetParent looks a
 * place up in between.
 */
namespace UIManaging.PopupSystem;

/// <summary>A place in a screen's own layout for one kind of popup.</summary>
public interface IPopupParent
{
    PopupType PopupType { get; }

    RectTransform Target { get; }
}

public interface IPopupParentManager
{
    void Register(IPopupParent popupParent);

    void Unregister(IPopupParent popupParent);

    bool TryGetParent(PopupType popupType, out RectTransform? parent);
}

public sealed class PopupParentManager : IPopupParentManager
{
    private readonly Dictionary<PopupType, RectTransform> _transformMap = [];

    /// <summary>
    /// There is one place for each type: a later registration replaces the earlier one.
    /// </summary>
    public void Register(IPopupParent popupParent) => _transformMap[popupParent.PopupType] = popupParent.Target;

    public void Unregister(IPopupParent popupParent) => _transformMap.Remove(popupParent.PopupType);

    /// <summary>
    /// False and null when no place is registered for the type.
    /// </summary>
    public bool TryGetParent(PopupType popupType, out RectTransform? parent) => _transformMap.TryGetValue(popupType, out parent);
}

public sealed class PopupParent : Component, IPopupParent
{
    [Expected] private PopupType _popupType;

    [Inject] private IPopupParentManager _popupParentManager = null!;

    public PopupType PopupType => _popupType;

    /// <summary>
    /// The cast throws unless the object's transform is a RectTransform.
    /// </summary>
    public RectTransform Target => (RectTransform)Transform;

    protected override void OnCreated() => _popupParentManager.Register(this);

    protected override void OnDestroyed() => _popupParentManager.Unregister(this);
}
