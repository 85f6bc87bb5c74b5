/*
 * Tests a dictionary cache of limited size and a pool whose items report themselves when they are
 * used up. The pool hands out ready items through Get and takes them back when their Used event is
 * raised. A small item class records whether the pool shows, hides or destroys it.
 */
using Common.Collections;
using Common.Pools;

namespace Kavomi.Tests.Foundation;

public class ContainersTests
{
    [Fact]
    public void A_full_cache_gives_up_its_oldest_entry()
    {
        var cache = new DictionaryCache<int, string>(maxSize: 2);

        for (var key = 1; key <= 7; key++) cache.Add(key, $"{key}");
        // Adding a key that is present neither replaces its value nor pushes out another entry.
        cache.Add(6, "another");

        Assert.Equal([6, 7], Enumerable.Range(1, 7).Where(key => cache.TryGet(key, out _)));
        Assert.True(cache.TryGet(6, out var kept));
        Assert.Equal("6", kept);
    }

    [Fact]
    public void A_pooled_item_can_be_had_again_once_it_was_used()
    {
        var pool = new ManualPool<Bar>(bar => bar.IsDestroyed = true);
        var bar = new Bar();
        pool.Add(bar, ready: true);

        Assert.Same(bar, pool.Get());
        Assert.True(bar.IsShown);
        Assert.Null(pool.Get());

        bar.MarkAsUsed();
        Assert.False(bar.IsShown);
        // A refused item stays in the pool, so the next plain Get still finds it.
        Assert.Null(pool.Get(_ => false));
        Assert.Same(bar, pool.Get());
    }

    [Fact]
    public void Items_taken_back_at_once_are_not_taken_back_again()
    {
        var pool = new ManualPool<Bar>(bar => bar.IsDestroyed = true);
        var bar = new Bar();
        pool.Add(bar, ready: false);

        pool.Reset();
        // Reset has already taken the bar back. If this event added it once more, the second Get
        // below would return it instead of null.
        bar.MarkAsUsed();

        Assert.Same(bar, pool.Get());
        Assert.Null(pool.Get());
    }

    [Fact]
    public void A_cleared_pool_destroys_every_item()
    {
        var pool = new ManualPool<Bar>(bar => bar.IsDestroyed = true);
        var ready = new Bar();
        var busy = new Bar();
        pool.Add(ready, ready: true);
        pool.Add(busy, ready: false);

        pool.Clear();

        Assert.True(ready.IsDestroyed);
        Assert.True(busy.IsDestroyed);
        Assert.Null(pool.Get());
    }

    private sealed class Bar : IPoolable<Bar>
    {
        public event Action<Bar>? Used;

        public bool IsShown { get; private set; }

        public bool IsDestroyed { get; set; }

        public bool Visible
        {
            // Set by the pool: true when it hands the item out, false when the item comes back.
            set => IsShown = value;
        }

        public void MarkAsUsed() => Used?.Invoke(this);
    }
}
