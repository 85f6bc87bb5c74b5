namespace Engine;

/// <summary>Gives running components their frame callbacks.</summary>
internal sealed class ComponentRunner
{
    private readonly UpdateList _updates = new();
    private readonly LateUpdateList _lateUpdates = new();
    private readonly HashSet<Component> _running = new(ReferenceEqualityComparer.Instance);
    private readonly Stack<List<Component>> _spareLists = new();
    private List<Component> _unstarted = [];
    private List<Component> _starting = [];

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

    public void Remove(Component component)
    {
        _running.Remove(component);
        _updates.Remove(component);
        _lateUpdates.Remove(component);
    }

    /// <summary>First-frame callbacks; a component enabled meanwhile has its own in the same frame.</summary>
    public void StartNew()
    {
        while (_unstarted.Count > 0)
        {
            (_starting, _unstarted) = (_unstarted, _starting);
            foreach (var component in _starting)
            {
                if (component.IsStarted || !component.IsRunning) continue;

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

    public void ReturnList(List<Component> list)
    {
        list.Clear();
        _spareLists.Push(list);
    }

    private sealed class UpdateList : CallbackList
    {
        protected override void CallRest()
        {
            var end = End;
            for (var slot = Next; slot < end; slot++)
            {
                Next = slot;
                Slots[slot]?.OnUpdate();
            }

            Next = end;
        }

        protected override ref int SlotOf(Component component) => ref component.UpdateSlot;
    }

    private sealed class LateUpdateList : CallbackList
    {
        protected override void CallRest()
        {
            var end = End;
            for (var slot = Next; slot < end; slot++)
            {
                Next = slot;
                Slots[slot]?.OnLateUpdate();
            }

            Next = end;
        }

        protected override ref int SlotOf(Component component) => ref component.LateUpdateSlot;
    }

    /// <summary>Components in calling order. Leaving one only empties its slot, so that a running pass is not disturbed.</summary>
    private abstract class CallbackList
    {
        private int _count;
        private int _gaps;
        private bool _isUnsorted;

        protected Component?[] Slots { get; private set; } = new Component?[64];

        /// <summary>The slot that is being called.</summary>
        protected int Next { get; set; }

        protected int End { get; private set; }

        public void Add(Component component)
        {
            ref var slot = ref SlotOf(component);
            if (slot >= 0) return;

            if (_count == Slots.Length) Slots = [.. Slots, .. new Component?[_count]];
            if (_count > 0 && Slots[_count - 1] is { } last && last.ComponentType.Order > component.ComponentType.Order) _isUnsorted = true;
            slot = _count;
            Slots[_count++] = component;
        }

        public void Remove(Component component)
        {
            ref var slot = ref SlotOf(component);
            if (slot < 0) return;

            Slots[slot] = null;
            slot = -1;
            _gaps++;
        }

        public void Run()
        {
            if (_isUnsorted || _gaps > _count / 4) Tidy();

            (Next, End) = (0, _count);
            while (Next < End)
            {
                try
                {
                    CallRest();
                }
                catch (Exception exception)
                {
                    Log.Exception(exception);
                    Next++;
                }
            }
        }

        /// <summary>Calls from <see cref="Next"/> to <see cref="End"/>; when one throws, Next stands at it.</summary>
        protected abstract void CallRest();

        protected abstract ref int SlotOf(Component component);

        private void Tidy()
        {
            var kept = Slots.Take(_count).OfType<Component>().OrderBy(component => component.ComponentType.Order).ToArray();
            Array.Clear(Slots, 0, _count);
            _count = kept.Length;
            (_gaps, _isUnsorted) = (0, false);
            for (var slot = 0; slot < kept.Length; slot++)
            {
                Slots[slot] = kept[slot];
                SlotOf(kept[slot]) = slot;
            }
        }
    }
}
