namespace Extensions;

/// <summary>Picks, rotates and joins the elements of a collection.</summary>
public static class CollectionsExtensions
{
    /// <summary>Rotates the array one step towards the front.</summary>
    public static void ShiftLeft<T>(this T[] array)
    {
        var first = array[0];
        Array.Copy(array, 1, array, 0, array.Length - 1);
        array[^1] = first;
    }

    /// <summary>Rotates the array one step towards the back.</summary>
    public static void ShiftRight<T>(this T[] array)
    {
        var last = array[^1];
        Array.Copy(array, 0, array, 1, array.Length - 1);
        array[0] = last;
    }

    public static string ToStringWithSeparator<T>(this ICollection<T> collection, string separator) => string.Join(separator, collection);

    /// <summary>A random element, or the default value when there is none.</summary>
    public static T? GetRandom<T>(this IEnumerable<T> source)
    {
        var count = source.Count();
        return count == 0 ? default : source.ElementAt(Random.Shared.Next(count));
    }

    /// <summary>
    /// The first element of each distinct key. Not an extension method: the framework has one of the same name and shape.
    /// </summary>
    public static IEnumerable<TSource> DistinctBy<TSource, TKey>(IEnumerable<TSource> source, Func<TSource, TKey> keySelector) =>
        Enumerable.DistinctBy(source, keySelector);
}
