namespace Extensions;

public static class UiElementExtensions
{
    /// <summary>Switches the toggle without telling its listeners.</summary>
    public static void SetValueSilently(this Toggle instance, bool value) => instance.SetIsOnWithoutNotify(value);
}
