namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Marks a line through the objects below it for those who build places.</summary>
[Downloadable]
public sealed class CCLines : Component;
