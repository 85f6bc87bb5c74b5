/*
 * Keeps the set of running components and calls their start, update and late-update callbacks. Add
 * sends a component that has not started to a waiting list, from which StartNew moves it to the
 * callback lists; a started one goes to them directly. Each callback list stores a component's
 * index in the component itself, so removal needs no search. A removal leaves a gap that passes
 * skip, and Run closes gaps and sorts only before it begins calling.
 */
namespace Engine;

/// <summary>Gives running components their frame callbacks.</summary>
internal sealed class ComponentRunner
{
    private readonly CallbackList<UpdateCallback> _updates = new();
    private readonly CallbackList<LateUpdateCallback> _lateUpdates = new();
    private readonly HashSet<Component> _running = new(ReferenceEqualityComparer.Instance);
    private readonly Stack<List<Component>> _spareLists = new();
    private List<Component> _unstarted = [];
    private List<Component> _starting = [];

    /// <summary>
    /// The live set, not a copy: adding a component while walking it breaks the enumeration.
    /// </summary>
    public IReadOnlyCollection<Component> Running => _running;

    public void Add(Component component)
    {
        _running.Add(component);
        var type = component.ComponentType;
        if (!component.IsStarted)
        {
            _unstarted.Add(component);
            return;
        }

        if (type.HasUpdate) _updates.Add(component);
        if (type.HasLateUpdate) _lateUpdates.Add(component);
    }

    /// <summary>
    /// The waiting list is left alone, since StartNew skips what no longer runs. A callback list
    /// that does not hold the component ignores the call.
    /// </summary>
    public void Remove(Component component)
    {
        _running.Remove(component);
        _updates.Remove(component);
        _lateUpdates.Remove(component);
    }

    /// <summary>First-frame callbacks; a component enabled meanwhile has its own in the same frame.</summary>
    public void StartNew()
    {
        // Swapping the lists lets Add fill one while the loop walks the other; what an OnStarted
        // enables is taken in the next round.
        while (_unstarted.Count > 0)
        {
            (_starting, _unstarted) = (_unstarted, _starting);
            foreach (var component in _starting)
            {
                // A component removed and added again before its start stands in the list twice;
                // the second entry is skipped here.
                if (component.IsStarted || !component.IsRunning) continue;

                // Set before the call, so that a component removed and added again during its
                // OnStarted goes straight to the callback lists and is not started twice. The Adds
                // below then find its slot taken and do nothing.
                component.IsStarted = true;
                if (component.ComponentType.HasStarted) Guarded.Run(component, static each => each.OnStarted());
                if (!component.IsRunning) continue;
                if (component.ComponentType.HasUpdate) _updates.Add(component);
                if (component.ComponentType.HasLateUpdate) _lateUpdates.Add(component);
            }

            _starting.Clear();
        }
    }

    public void Update() => _updates.Run();

    public void LateUpdate() => _lateUpdates.Run();

    public List<Component> RentList() => _spareLists.TryPop(out var list) ? list : [];

    /// <summary>
    /// Cleared so that a spare list keeps no component alive. The caller must let go of it, since a
    /// later RentList hands it out again.
    /// </summary>
    public void ReturnList(List<Component> list)
    {
        list.Clear();
        _spareLists.Push(list);
    }

    /// <summary>What a list calls. Each is a type of its own, since a delegate would make every call of a frame dearer.</summary>
    private interface ICallback
    {
        static abstract void Call(Component component);

        /// <summary>
        /// A reference to the component's own field, so that the list can write it; a negative
        /// value means it is not in the list. Separate fields let a component stand in both lists.
        /// </summary>
        static abstract ref int SlotOf(Component component);
    }

    private readonly struct UpdateCallback : ICallback
    {
        public static void Call(Component component) => component.OnUpdate();

        public static ref int SlotOf(Component component) => ref component.UpdateSlot;
    }

    private readonly struct LateUpdateCallback : ICallback
    {
        public static void Call(Component component) => component.OnLateUpdate();

        public static ref int SlotOf(Component component) => ref component.LateUpdateSlot;
    }

    /// <summary>Components in calling order. Leaving one only empties its slot, so that a running pass is not disturbed.</summary>
    private sealed class CallbackList<TCallback> where TCallback : struct, ICallback
    {
        private Component?[] _slots = new Component?[64];
        /// <summary>
        /// Slots in use, gaps included.
        /// </summary>
        private int _count;
        private int _gaps;
        private bool _isUnsorted;

        /// <summary>The slot that is being called.</summary>
        private int _next;

        public void Add(Component component)
        {
            ref var slot = ref TCallback.SlotOf(component);
            if (slot >= 0) return;

            if (_count == _slots.Length) _slots = [.. _slots, .. new Component?[_count]];
            var last = _count > 0 ? _slots[_count - 1] : null;
            // Nothing is sorted here: adding order 5 right after order 10 only sets the flag, and
            // the next Run sorts.
            if (last?.ComponentType.Order > component.ComponentType.Order) _isUnsorted = true;
            slot = _count;
            _slots[_count++] = component;
        }

        public void Remove(Component component)
        {
            ref var slot = ref TCallback.SlotOf(component);
            if (slot < 0) return;

            _slots[slot] = null;
            slot = -1;
            _gaps++;
        }

        public void Run()
        {
            // Slots may move only here, before the calls. The division drops the remainder: with 3
            // slots one gap is enough to tidy, with 64 it takes 17.
            if (_isUnsorted || _gaps > _count / 4) Tidy();

            // Fixed for this pass: a component added during it lands at this index or later and is
            // first called in the next pass.
            var end = _count;
            _next = 0;
            while (_next < end)
            {
                // One try covers many calls. If slot 7 throws, _next is still 7; it is raised to 8
                // and the rest goes on from there.
                try
                {
                    CallRest(end);
                }
                catch (Exception exception)
                {
                    Log.Exception(exception);
                    _next++;
                }
            }
        }

        /// <summary>Calls from the next slot to the end; where one throws, the next slot is still its own.</summary>
        private void CallRest(int end)
        {
            for (var slot = _next; slot < end; slot++)
            {
                _next = slot;
                if (_slots[slot] is { } component) TCallback.Call(component);
            }

            _next = end;
        }

        private void Tidy()
        {
            // OrderBy is stable, so components of equal order keep their sequence. The array must
            // be complete before the slots are cleared.
            var kept = _slots.Take(_count).OfType<Component>().OrderBy(component => component.ComponentType.Order).ToArray();
            Array.Clear(_slots, 0, _count);
            _count = kept.Length;
            (_gaps, _isUnsorted) = (0, false);
            for (var slot = 0; slot < kept.Length; slot++)
            {
                _slots[slot] = kept[slot];
                // Without the new index, Remove would empty the wrong slot: in [A, gap, B], B
                // moves from 2 to 1.
                TCallback.SlotOf(kept[slot]) = slot;
            }
        }
    }
}
