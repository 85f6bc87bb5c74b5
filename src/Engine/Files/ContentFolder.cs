namespace Engine.Files;

/// <summary>The files that ship with the program.</summary>
public static class ContentFolder
{
    public static string Root => World.Current.Settings.ContentRoot;

    /// <summary>Files that are read as they are, such as videos.</summary>
    public static string StreamingAssets => PathOf("app/streaming");

    public static string PathOf(string relative) => Path.Combine(Root, relative);
}
