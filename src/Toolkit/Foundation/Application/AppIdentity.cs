namespace Common;

public static class AppIdentity
{
    /// <summary>Keeps this app's stored settings apart from those of others; it must never change.</summary>
    public const string IDENTIFIER = "com.kavomi.app";
}
