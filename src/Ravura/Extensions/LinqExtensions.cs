/*
 * Helpers over sequences, sets and lists. The public overloads that add elements before or after a
 * source all end in the private Prepend and Append: each turns its condition into a function and
 * its addition into a sequence, so the rules about timing live in those two iterators alone.
 * Conditions, producers and added items are therefore touched during enumeration, and again on
 * each new enumeration. The list helpers work in place and hand over to List<T>'s own methods when
 * they can.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Extensions;

/// <summary>Adds, watches, converts, fills and sorts sequences; what returns a new sequence is lazy unless it says otherwise.</summary>
public static class LinqExtensions
{
    /// <summary>Hands on every element, calling the action with it just before.</summary>
    public static IEnumerable<T> Examine<T>(this IEnumerable<T> source, Action<T> action)
    {
        foreach (var item in source)
        {
            // Runs only for elements that are pulled: followed by Take(2), the action sees two
            // elements at most.
            action(item);
            yield return item;
        }
    }

    /// <summary>
    /// Runs the action on all elements at the call and returns the source itself, so a lazy source
    /// is evaluated again when the result is enumerated.
    /// </summary>
    public static IEnumerable<T> ForEach<T>(this IEnumerable<T> source, Action<T> action)
    {
        foreach (var item in source) action(item);
        return source;
    }

    /// <summary>The action's second argument is the element's position.</summary>
    public static IEnumerable<T> ForEach<T>(this IEnumerable<T> source, Action<T, int> action)
    {
        var index = 0;
        foreach (var item in source) action(item, index++);
        return source;
    }

    /// <summary>
    /// Missing elements reach the converter too, so it must cope with null.
    /// </summary>
    public static IEnumerable<T> Convert<T>(this IEnumerable source, Func<object?, T> converter)
    {
        foreach (var item in source) yield return converter(item);
    }

    /// <summary>The elements that are a T; others, and missing ones, are left out.</summary>
    public static IEnumerable<T> FilterCast<T>(this IEnumerable source)
    {
        foreach (var item in source)
        {
            // This is a type test, not a conversion: for T = int a boxed long is left out.
            if (item is T match) yield return match;
        }
    }

    public static IEnumerable<T> PrependWith<T>(this IEnumerable<T> source, Func<T> producer) =>
        Prepend(source, Always, Once(producer));

    public static IEnumerable<T> PrependWith<T>(this IEnumerable<T> source, T item) =>
        Prepend(source, Always, [item]);

    public static IEnumerable<T> PrependWith<T>(this IEnumerable<T> source, IEnumerable<T> items) =>
        Prepend(source, Always, items);

    /// <summary>
    /// The flag is captured at the call, but the producer still waits for enumeration and is not
    /// called when the flag is false.
    /// </summary>
    public static IEnumerable<T> PrependIf<T>(this IEnumerable<T> source, bool condition, Func<T> producer) =>
        Prepend(source, () => condition, Once(producer));

    public static IEnumerable<T> PrependIf<T>(this IEnumerable<T> source, bool condition, T item) =>
        Prepend(source, () => condition, [item]);

    public static IEnumerable<T> PrependIf<T>(this IEnumerable<T> source, bool condition, IEnumerable<T> items) =>
        Prepend(source, () => condition, items);

    public static IEnumerable<T> PrependIf<T>(this IEnumerable<T> source, Func<bool> condition, Func<T> producer) =>
        Prepend(source, condition, Once(producer));

    public static IEnumerable<T> PrependIf<T>(this IEnumerable<T> source, Func<bool> condition, T item) =>
        Prepend(source, condition, [item]);

    public static IEnumerable<T> PrependIf<T>(this IEnumerable<T> source, Func<bool> condition, IEnumerable<T> items) =>
        Prepend(source, condition, items);

    /// <summary>
    /// The condition gets the source itself and runs before the first element is handed on. If it
    /// enumerates, the source is read twice, so the source must allow that.
    /// </summary>
    public static IEnumerable<T> PrependIf<T>(this IEnumerable<T> source, Func<IEnumerable<T>, bool> condition, Func<T> producer) =>
        Prepend(source, () => condition(source), Once(producer));

    public static IEnumerable<T> PrependIf<T>(this IEnumerable<T> source, Func<IEnumerable<T>, bool> condition, T item) =>
        Prepend(source, () => condition(source), [item]);

    public static IEnumerable<T> PrependIf<T>(this IEnumerable<T> source, Func<IEnumerable<T>, bool> condition, IEnumerable<T> items) =>
        Prepend(source, () => condition(source), items);

    /// <summary>
    /// The producer runs after the source is exhausted; a consumer that stops earlier never
    /// triggers it.
    /// </summary>
    public static IEnumerable<T> AppendWith<T>(this IEnumerable<T> source, Func<T> producer) =>
        Append(source, Always, Once(producer));

    public static IEnumerable<T> AppendWith<T>(this IEnumerable<T> source, T item) =>
        Append(source, Always, [item]);

    public static IEnumerable<T> AppendWith<T>(this IEnumerable<T> source, IEnumerable<T> items) =>
        Append(source, Always, items);

    public static IEnumerable<T> AppendIf<T>(this IEnumerable<T> source, bool condition, Func<T> producer) =>
        Append(source, () => condition, Once(producer));

    public static IEnumerable<T> AppendIf<T>(this IEnumerable<T> source, bool condition, T item) =>
        Append(source, () => condition, [item]);

    public static IEnumerable<T> AppendIf<T>(this IEnumerable<T> source, bool condition, IEnumerable<T> items) =>
        Append(source, () => condition, items);

    /// <summary>
    /// Evaluated after the last source element, so the condition can depend on what enumerating the
    /// source has changed.
    /// </summary>
    public static IEnumerable<T> AppendIf<T>(this IEnumerable<T> source, Func<bool> condition, Func<T> producer) =>
        Append(source, condition, Once(producer));

    public static IEnumerable<T> AppendIf<T>(this IEnumerable<T> source, Func<bool> condition, T item) =>
        Append(source, condition, [item]);

    public static IEnumerable<T> AppendIf<T>(this IEnumerable<T> source, Func<bool> condition, IEnumerable<T> items) =>
        Append(source, condition, items);

    /// <summary>Not an extension method: the framework has one of the same name and shape.</summary>
    public static HashSet<T> ToHashSet<T>(IEnumerable<T> source, IEqualityComparer<T>? comparer) => new(source, comparer);

    /// <summary>
    /// The last elements, read from the source at the call. Not an extension method: the framework has one of the same name,
    /// which reads the source later.
    /// </summary>
    public static IEnumerable<T> TakeLast<T>(IEnumerable<T> source, int count)
    {
        var items = source as T[] ?? source.ToArray();
        // For 5 items, a count of 2 skips 3. A count of 7 gives -2, which Skip treats as 0, so all
        // are returned; a negative count becomes 0 and leaves nothing.
        return items.Skip(items.Length - Math.Max(0, count));
    }

    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this ICollection<T>? collection) =>
        collection is null || collection.Count == 0;

    /// <summary>
    /// Items that the set already has are ignored, since the result of Add is not looked at.
    /// </summary>
    public static void AddRange<T>(this ISet<T> set, IEnumerable<T> items)
    {
        foreach (var item in items) set.Add(item);
    }

    public static void AddRange<T>(this IList<T> list, IEnumerable<T> items)
    {
        if (list is List<T> growable)
        {
            // Binds to the instance method of List<T>, which wins over this extension, so there is
            // no recursion.
            growable.AddRange(items);
            return;
        }

        foreach (var item in items) list.Add(item);
    }

    /// <summary>Replaces every element with the item; the length stays.</summary>
    public static void Populate<T>(this IList<T> list, T item)
    {
        // Assigns by index and never adds, so arrays work and an empty list stays empty. With a
        // reference type all places share one object.
        var count = list.Count;
        for (var i = 0; i < count; i++) list[i] = item;
    }

    /// <summary>
    /// Uses the default order of T; comparing elements that have none throws.
    /// </summary>
    public static void Sort<T>(this IList<T> list) => list.Sort(Comparer<T>.Default.Compare);

    public static void Sort<T>(this IList<T> list, Comparison<T> comparison)
    {
        if (list is List<T> growable)
        {
            growable.Sort(comparison);
            return;
        }

        // Other lists are sorted in a copy and written back by index, which also suits arrays
        // because the length doesn't change. If the comparison throws, the list is still
        // untouched.
        var sorted = new List<T>(list);
        sorted.Sort(comparison);
        for (var i = 0; i < list.Count; i++) list[i] = sorted[i];
    }

    /// <summary>The same array when nothing is missing in it.</summary>
    [return: NotNullIfNotNull(nameof(array))]
    public static T[]? RemoveNulls<T>(this T?[]? array) where T : class =>
        array is null || Array.TrueForAll(array, item => item is not null)
            ? (T[]?)array!
            : array.OfType<T>().ToArray();

    private static bool Always() => true;

    /// <summary>
    /// Wraps the producer as a sequence of one element, which delays the call until that element is
    /// pulled. Each enumeration calls the producer anew.
    /// </summary>
    private static IEnumerable<T> Once<T>(Func<T> producer)
    {
        yield return producer();
    }

    private static IEnumerable<T> Prepend<T>(IEnumerable<T> source, Func<bool> condition, IEnumerable<T> added)
    {
        // Checked when the first element is requested; if false, the added sequence is not
        // enumerated at all.
        if (condition())
        {
            foreach (var item in added) yield return item;
        }

        foreach (var item in source) yield return item;
    }

    private static IEnumerable<T> Append<T>(IEnumerable<T> source, Func<bool> condition, IEnumerable<T> added)
    {
        foreach (var item in source) yield return item;
        // Asked only once the source has ended, unlike in Prepend, where the condition comes
        // first.
        if (!condition()) yield break;

        foreach (var item in added) yield return item;
    }
}
