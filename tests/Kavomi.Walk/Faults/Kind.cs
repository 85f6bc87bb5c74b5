using System.Text.RegularExpressions;

namespace Kavomi.Walk;

/// <summary>Names things without what differs from one to the next, such as ids.</summary>
internal static partial class Kind
{
    /// <summary>Method and path.</summary>
    public static string OfRequest(string request)
    {
        var (method, address) = (request.Split(' ')[0], new Uri(request.Split(' ')[1]));
        return $"{method} {Varying.Replace(address.AbsolutePath.Trim('/'), "*")}";
    }

    public static string OfPart(SceneObject part) => Varying.Replace($"{part.Transform.Parent?.Name}/{part.Name}", "*");

    [GeneratedRegex(@"(?<=/)[^/]*\d[^/]*")]
    private static partial Regex Varying { get; }
}
