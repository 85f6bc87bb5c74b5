namespace Engine;

/// <summary>Data made once and read by many: settings, texts, banks of sounds. Loaded by path, shared by all who refer to it.</summary>
public abstract class DataAsset : EngineObject
{
    /// <summary>Runs after all members have been filled from the document.</summary>
    protected internal virtual void OnLoaded() { }
}
