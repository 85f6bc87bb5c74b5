/*
 * Keeps a text field in editing when the pointer lies over a registered area at the moment of
 * deselection. The handler component registers its areas with the field on its own object while it
 * is enabled, and OnDeselect tests the pointer against that shared set.
 */
using Engine.Input;

namespace UIManaging.Common.InputFields;

/// <summary>Goes on editing when the user taps certain areas, such as the buttons that belong to the field.</summary>
public class IgnoredDeselectableAreaRichInputField : RichInputField
{
    /// <summary>
    /// As a set it holds an area once, so one removal undoes several registrations of the same
    /// area.
    /// </summary>
    private readonly HashSet<RectTransform> _rectsToIgnore = [];

    public UIEvent<string> onSelect { get; } = new();

    public UIEvent<string> onDeselect { get; } = new();

    public void AddIgnoreDeselectOnRect(params RectTransform[] rects) => _rectsToIgnore.UnionWith(rects);

    public void RemoveIgnoreDeselectOnRect(params RectTransform[] rects) => _rectsToIgnore.ExceptWith(rects);

    public override void OnSelect()
    {
        base.OnSelect();
        if (!IsFocused) return;

        BlocksDeselection = false;
        onSelect.Invoke(Text);
    }

    public override void OnDeselect()
    {
        var pointer = InputQueue.Current.PointerPosition;
        // Set before the base call, so that the base already finds the answer for this tap. Areas
        // that are gone are skipped.
        BlocksDeselection = _rectsToIgnore.Any(rect => rect != null && rect.GetWorldRect().Contains(pointer));
        base.OnDeselect();
        onDeselect.Invoke(Text);
    }
}

/// <summary>Registers the areas that belong to the field on the same object.</summary>
public class IgnoredDeselectableAreasHandler : Component
{
    [Expected] private RectTransform[] _ignoredRects = null!;

    private IgnoredDeselectableAreaRichInputField? _inputField;

    /// <summary>
    /// Looked up on first use, so it does not matter which component is set up first.
    /// </summary>
    private IgnoredDeselectableAreaRichInputField InputField => _inputField ??= GetComponent<IgnoredDeselectableAreaRichInputField>()!;

    protected override void OnEnabled() => InputField.AddIgnoreDeselectOnRect(_ignoredRects);

    protected override void OnDisabled() => InputField.RemoveIgnoreDeselectOnRect(_ignoredRects);
}
