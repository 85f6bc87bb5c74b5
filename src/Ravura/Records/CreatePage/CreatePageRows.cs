#nullable disable
namespace Ravura.Models.ClientServer.CreatePage;

/// <summary>The rows of ideas for a new video.</summary>
public class CreatePageContentResponse
{
    public List<CreatePageRowShortResponse> Rows { get; set; }
}

/// <summary>One row; its items are read apart.</summary>
public class CreatePageRowShortResponse
{
    public long Id { get; set; }
    public string Title { get; set; }
    public string ContentType { get; set; } // one of CreatePageContentTypes
}

/// <summary>What a row can hold; also the last word of the address of its items.</summary>
public static class CreatePageContentTypes
{
    public const string Video = "videos";
    public const string Hashtag = "hashtags";
    public const string Template = "templates";
    public const string Song = "songs";
}
