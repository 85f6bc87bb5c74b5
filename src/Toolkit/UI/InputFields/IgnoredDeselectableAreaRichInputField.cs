namespace UIManaging.Common.InputFields;

/// <summary>Goes on editing when the user taps certain areas, such as the buttons that belong to the field.</summary>
public class IgnoredDeselectableAreaRichInputField : RichInputField
{
    public UIEvent<string> onSelect { get; } = new();

    public UIEvent<string> onDeselect { get; } = new();

    public void AddIgnoreDeselectOnRect(params RectTransform[] rects) => FocusKeepingAreas.UnionWith(rects);

    public void RemoveIgnoreDeselectOnRect(params RectTransform[] rects) => FocusKeepingAreas.ExceptWith(rects);

    public override void OnSelect()
    {
        base.OnSelect();
        if (IsFocused) onSelect.Invoke(Text);
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        onDeselect.Invoke(Text);
    }
}

/// <summary>Registers the areas that belong to the field on the same object.</summary>
public class IgnoredDeselectableAreasHandler : Component
{
    [Expected] private RectTransform[] _ignoredRects = null!;

    private IgnoredDeselectableAreaRichInputField? _inputField;

    private IgnoredDeselectableAreaRichInputField InputField => _inputField ??= GetComponent<IgnoredDeselectableAreaRichInputField>()!;

    protected override void OnEnabled() => InputField.AddIgnoreDeselectOnRect(_ignoredRects);

    protected override void OnDisabled() => InputField.RemoveIgnoreDeselectOnRect(_ignoredRects);
}
