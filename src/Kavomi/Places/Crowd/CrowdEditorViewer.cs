namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Marks a crowd for those who build places.</summary>
[Downloadable]
public sealed class CrowdEditorViewer : Component;
