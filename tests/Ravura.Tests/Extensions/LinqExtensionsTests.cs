/*
 * Checks the sequence, list and array helpers, with most weight on when they do their work. Some
 * are lazy and run their conditions or actions while the result is read; others act at the call or
 * change the given list in place. Tests of the lazy ones use counters or flags set from inside the
 * lambdas to see that moment.
 */
using System.Collections.ObjectModel;
using Extensions;

namespace Ravura.Tests.Extensions;

public class LinqExtensionsTests
{
    /// <summary>
    /// Shared by the tests, so the ones that sort or shift work on collections of their own.
    /// </summary>
    private static readonly int[] SOURCE = [1, 2, 3];

    [Fact]
    public void A_prepended_part_stands_first_and_an_appended_one_last()
    {
        Assert.Equal([8, 9, 1, 2, 3], SOURCE.PrependWith([8, 9]));
        Assert.Equal([9, 1, 2, 3], SOURCE.PrependWith(() => 9));
        Assert.Equal([1, 2, 3, 9], SOURCE.AppendWith(9));
        Assert.Equal([9], Array.Empty<int>().AppendWith(9));
    }

    [Fact]
    public void A_condition_for_the_front_is_tested_once_whenever_the_sequence_is_read()
    {
        var calls = 0;

        // The condition is true each time and counts its calls: 0 after building, 1 after the
        // first reading, 2 after the second.
        var sequence = SOURCE.PrependIf(() => ++calls > 0, 0);

        Assert.Equal(0, calls);
        Assert.Equal([0, 1, 2, 3], sequence);
        Assert.Equal(1, calls);
        Assert.Equal([0, 1, 2, 3], sequence);
        Assert.Equal(2, calls);
    }

    [Fact]
    public void A_condition_for_the_end_is_not_tested_before_the_source_ends()
    {
        var tested = false;

        // The lambda assigns rather than compares: it notes that it ran and returns true, so 4 is
        // appended.
        var sequence = SOURCE.AppendIf(() => tested = true, 4);

        // First stops after one element, so the end of the source, where the condition is tested,
        // is not reached.
        Assert.Equal(1, sequence.First());
        Assert.False(tested);
        Assert.Equal([1, 2, 3, 4], sequence);
    }

    [Fact]
    public void A_refused_part_is_never_produced()
    {
        // The source has 3 elements and 3 > 3 is false, so the throwing factory must not run.
        var sequence = SOURCE.PrependIf(source => source.Count() > 3, () => throw new InvalidOperationException());

        Assert.Equal(SOURCE, sequence);
    }

    [Fact]
    public void Only_elements_that_are_read_are_examined()
    {
        var seen = new List<int>();

        // ToArray drives the reading and Take stops it after two elements, so 3 is not examined.
        _ = SOURCE.Examine(seen.Add).Take(2).ToArray();

        Assert.Equal([1, 2], seen);
    }

    [Fact]
    public void ForEach_passes_positions_and_returns_its_source()
    {
        var positions = new List<int>();

        var result = SOURCE.ForEach((_, index) => positions.Add(index));

        // The positions are filled although nobody enumerates the result, so ForEach works at the
        // call.
        Assert.Same(SOURCE, result);
        Assert.Equal([0, 1, 2], positions);
    }

    /// <summary>
    /// A count above the length gives the whole list, and zero or less gives nothing. int.MinValue
    /// is a case of its own because 3 - int.MinValue overflows an int and wraps to a negative
    /// number.
    /// </summary>
    [Theory]
    [InlineData(2, new[] { 2, 3 })]
    [InlineData(5, new[] { 1, 2, 3 })]
    [InlineData(0, new int[0])]
    [InlineData(-1, new int[0])]
    [InlineData(int.MinValue, new int[0])]
    public void The_last_elements_are_those_at_the_call(int count, int[] expected)
    {
        var list = new List<int>(SOURCE);

        // Called as a static method since LINQ has a TakeLast extension too. The 4 added
        // afterwards must not appear, so the elements have to be fixed at the call.
        var last = LinqExtensions.TakeLast(list, count);
        list.Add(4);

        Assert.Equal(expected, last);
    }

    [Fact]
    public void Elements_are_filtered_by_type()
    {
        object?[] mixed = [1, "a", null, 2];

        Assert.Equal([1, 2], mixed.FilterCast<int>());
    }

    [Fact]
    public void Any_kind_of_list_is_sorted_in_place()
    {
        // An ObservableCollection has no Sort of its own, so the helper has to work through IList
        // alone. The reversed comparison gives descending order.
        IList<int> list = new ObservableCollection<int> { 3, 1, 2 };

        list.Sort((a, b) => b.CompareTo(a));

        Assert.Equal([3, 2, 1], list);
    }

    [Fact]
    public void An_array_is_copied_only_when_something_is_missing_in_it()
    {
        string?[] full = ["a", "b"];

        // With no null inside, the very same array comes back, so callers must not treat the
        // result as their own copy.
        Assert.Same(full, full.RemoveNulls());
        Assert.Equal(["a", "b"], new[] { "a", null, "b" }.RemoveNulls());
        Assert.Null(((string?[]?)null).RemoveNulls());
    }

    [Fact]
    public void Arrays_rotate_by_one()
    {
        int[] left = [1, 2, 3];
        int[] right = [1, 2, 3];

        left.ShiftLeft();
        right.ShiftRight();

        Assert.Equal([2, 3, 1], left);
        Assert.Equal([3, 1, 2], right);
        // An empty array has no first element to move, and the helper throws instead of doing
        // nothing.
        Assert.Throws<IndexOutOfRangeException>(() => Array.Empty<int>().ShiftLeft());
    }

    [Fact]
    public void A_random_element_comes_from_the_sequence()
    {
        Assert.Equal(7, new[] { 7 }.GetRandom());
        Assert.Null(Array.Empty<string>().GetRandom());
        // Shows that draws stay within the source; it says nothing about how evenly they are
        // spread.
        Assert.All(Enumerable.Range(0, 100), _ => Assert.Contains(SOURCE.GetRandom(), SOURCE));
    }
}
