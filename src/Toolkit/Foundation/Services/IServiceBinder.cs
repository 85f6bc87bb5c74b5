namespace Kavomi;

/// <summary>Writes down the services of one area, which live as long as the main scene. Every such class is found by itself.</summary>
public interface IServiceBinder
{
    /// <summary>Binders run in no promised order: bind here, resolve nothing.</summary>
    void Bind(Container container);
}
