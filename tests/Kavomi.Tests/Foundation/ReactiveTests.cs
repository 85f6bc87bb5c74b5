/*
 * Pins down which events the reactive property, collection and dictionary raise, and in which
 * order. The Watched overloads subscribe to a container and turn its events into lines of _events,
 * which a test compares as a whole. Content passed to a constructor is in place before Watched
 * subscribes, so it leaves no line.
 */
using System.Collections;
using Tarnel.Rx;
using Tarnel.Rx.Dictionary;

namespace Kavomi.Tests.Foundation;

public class ReactiveTests
{
    private readonly List<string> _events = [];

    [Fact]
    public void A_property_reports_only_a_different_value()
    {
        var property = new ReactiveProperty<int>();
        property.OnChanged += () => _events.Add($"changed to {property.Value}");

        // A new property holds 0, the default of int, so this assignment changes nothing and
        // raises nothing.
        property.Value = 0;
        property.Value = 5;

        Assert.Equal(["changed to 5"], _events);
    }

    [Fact]
    public void A_collection_reports_what_changed_and_where()
    {
        var collection = Watched(new ReactiveCollection<string>(["a", "b", "c"]));

        collection.Add("d");
        // Index 2 holds "c" already, so this write is silent; the next one brings a different
        // value and gives "replace 2".
        collection[2] = "c";
        collection[2] = "x";
        collection.Remove("a");
        // Removing a missing entry and clearing an empty collection are silent as well.
        collection.Remove("missing");
        collection.Clear();
        collection.Clear();

        Assert.Equal(["add 3", "changed", "replace 2", "changed", "remove 0", "changed", "cleared", "changed"], _events);
    }

    [Fact]
    public void A_dictionary_reports_which_key_changed()
    {
        var dictionary = Watched(new ReactiveDictionary<string, int>());

        dictionary["a"] = 1;
        // Unlike the collection, the dictionary reports a replacement even when the value is
        // equal.
        dictionary["a"] = 1;
        dictionary.Remove("a");
        dictionary.Remove("a");
        // Nothing is left to clear here; only the Clear after "b" was added is reported.
        dictionary.Clear();
        dictionary.Add("b", 2);
        dictionary.Clear();

        Assert.Equal(
            ["add a", "changed", "replace a", "changed", "remove a", "changed", "add b", "changed", "cleared", "changed"], _events);
    }

    [Fact]
    public void A_refused_entry_changes_nothing()
    {
        var dictionary = Watched(new ReactiveDictionary<string, int>(new Dictionary<string, int> { ["a"] = 1 }));

        Assert.Throws<ArgumentException>(() => dictionary.Add("a", 2));
        // Through the untyped interface a wrong type is noticed only at run time: "two" is no int,
        // and 3 below is no string key.
        Assert.Throws<InvalidCastException>(() => ((IDictionary)dictionary).Add("b", "two"));
        Assert.Throws<InvalidCastException>(() => ((IDictionary)dictionary)[3] = 3);

        Assert.Empty(_events);
        Assert.Equal([KeyValuePair.Create("a", 1)], dictionary);
    }

    private ReactiveCollection<string> Watched(ReactiveCollection<string> collection)
    {
        // The specific event comes before OnChanged in the expected lists; that order is the
        // container's, not the order of subscription.
        collection.OnAdd += index => _events.Add($"add {index}");
        collection.OnRemove += index => _events.Add($"remove {index}");
        collection.OnReplace += index => _events.Add($"replace {index}");
        collection.OnCleared += () => _events.Add("cleared");
        collection.OnChanged += () => _events.Add("changed");
        return collection;
    }

    private ReactiveDictionary<string, int> Watched(ReactiveDictionary<string, int> dictionary)
    {
        dictionary.OnAdd += key => _events.Add($"add {key}");
        dictionary.OnRemove += key => _events.Add($"remove {key}");
        dictionary.OnReplace += key => _events.Add($"replace {key}");
        dictionary.OnCleared += () => _events.Add("cleared");
        dictionary.OnChanged += () => _events.Add("changed");
        return dictionary;
    }
}
