namespace LocalServer.World;

/// <summary>
/// Brings one part of the sample world into the database, where it changes like everybody's. Runs again when tables or files
/// have changed: it adds what is new and renews what no user can have changed, and never undoes what a user did.
/// </summary>
public interface ISamples
{
    void Add();
}
