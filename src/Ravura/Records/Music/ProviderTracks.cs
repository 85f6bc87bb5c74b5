/*
 * Models the music provider's answers as plain data trees, in which a search response leads
 * through its results to tracks, and a track to its artist, release and download offers. A failed
 * search has its own shape, which shares status and version with the page. The track type also
 * serves the single and batch look-ups, so a change to it reaches those answers too. The backend's
 * own search uses a separate flat record. No list or nested object has an initial value, so each
 * stays null until something fills it.
 */
#nullable disable
namespace Ravura.Services._7Digital.Models;

/// <summary>A page of found tracks.</summary>
public class TrackSearchResponse
{
    public string status { get; set; }
    public string version { get; set; }
    public SearchResults searchResults { get; set; }
}

public class SearchResults
{
    public int page { get; set; }
    public int pageSize { get; set; }
    public int totalItems { get; set; }
    public List<SearchResult> searchResult { get; set; }
}

public class SearchResult
{
    public string type { get; set; }
    public double score { get; set; }
    public Track track { get; set; }
}

/// <summary>What the provider sends in place of a page when the search failed.</summary>
public class ErrorResponse
{
    public string status { get; set; }
    public string version { get; set; }
    /// <summary>
    /// Capitalised unlike its neighbours, which matters to a reader that matches names by case.
    /// </summary>
    public Error Error { get; set; }
}

public class Error
{
    public string code { get; set; }
    public string message { get; set; }
}

/// <summary>A track as the provider knows it.</summary>
public class Track
{
    public int id { get; set; }
    public string title { get; set; }
    public string version { get; set; }
    public Artist artist { get; set; }
    public int trackNumber { get; set; }
    public int duration { get; set; } // seconds
    public bool explicitContent { get; set; }
    public string isrc { get; set; }
    public string type { get; set; }
    public Release release { get; set; }
    public int discNumber { get; set; }
    public double popularity { get; set; }
    public int number { get; set; }
    public Download download { get; set; }
}

public class Artist
{
    public int id { get; set; }
    public string name { get; set; }
    public string appearsAs { get; set; }
    public string slug { get; set; }
    public string image { get; set; }
    /// <summary>
    /// Text rather than a bool: compare its content, since a test for non-empty would also accept
    /// "false".
    /// </summary>
    public string isPlaceholderImage { get; set; }
}

public class Release
{
    public int id { get; set; }
    public string title { get; set; }
    public string version { get; set; }
    public string type { get; set; }
    public Artist artist { get; set; }
    public string slug { get; set; }
    public string image { get; set; } // the cover
    public Label label { get; set; }
    public Licensor licensor { get; set; }
    public double popularity { get; set; }
}

public class Label
{
    public string id { get; set; }
    public string name { get; set; }
}

public class Licensor
{
    public string id { get; set; }
    public string name { get; set; }
}

public class Download
{
    /// <summary>
    /// Not nullable, so a date that is not set reads as DateTime.MinValue instead of null.
    /// </summary>
    public DateTime releaseDate { get; set; }
    public DateTime previewDate { get; set; }
    public List<Package> packages { get; set; }
}

public class Package
{
    public int id { get; set; }
    public string description { get; set; }
    public Price price { get; set; }
    public List<Format> formats { get; set; }
}

public class Price
{
    public string currencyCode { get; set; }
    /// <summary>
    /// Null means that no price was given, whereas 0 is a price of zero; keep the two apart when
    /// showing an offer.
    /// </summary>
    public double? sevendigitalPrice { get; set; }
    public double? recommendedRetailPrice { get; set; }
}

public class Format
{
    public int id { get; set; }
    public string description { get; set; }
}

/// <summary>A track that the provider could not deliver.</summary>
public class TrackError
{
    /// <summary>
    /// A long, while the track's own id is an int: comparing them widens the int without loss, but
    /// casting this one down can overflow above 2,147,483,647.
    /// </summary>
    public long ItemId { get; set; }
    public int Code { get; set; }
    public string Message { get; set; }
}

/// <summary>A track found by the backend's own search.</summary>
public class TrackInfo
{
    public string Key { get; set; }
    public long ExternalTrackId { get; set; }
    public string Isrc { get; set; }
    public string Artist { get; set; }
    public string Title { get; set; }
}
