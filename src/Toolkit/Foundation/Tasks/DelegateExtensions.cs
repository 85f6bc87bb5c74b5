/*
 * Invokes an action, or does nothing when it is null.
 */
namespace Extensions;

public static class DelegateExtensions
{
    public static void SafeInvoke(this Action? action) => action?.Invoke();
}
