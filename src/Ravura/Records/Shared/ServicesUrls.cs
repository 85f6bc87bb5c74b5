/*
 * Holds one address string for each backend service; none has a default, so each reads as null
 * until it is set.
 */
#nullable disable
namespace Models.Client;

/// <summary>The base address of each service of the backend.</summary>
public class ServicesUrls
{
    public string Main { get; set; }
    public string Asset { get; set; }
    public string Transcoding { get; set; }
    public string Video { get; set; }
    public string Social { get; set; }
    public string Notification { get; set; }
    public string AssetManager { get; set; }
    public string Chat { get; set; }
    public string Client { get; set; }
}
