namespace LocalServer.World;

/// <summary>
/// Brings one part of the sample world into the database, where it changes like everybody's. Runs again when the tables have
/// changed, and then adds what is new.
/// </summary>
public interface ISamples
{
    void Add();
}
