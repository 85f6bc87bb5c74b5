using Ravura.Results;

namespace UIManaging.Common;

/// <summary>
/// Tells the server what a tap has switched at once, such as a heart. However quick the taps and however late or lost the answers: in the
/// end all views show what the server has.
/// </summary>
public sealed class OptimisticToggles
{
    private readonly Dictionary<object, ServerState> _unsettled = [];

    /// <summary>A target may have turned out to stand otherwise than it is shown.</summary>
    public event Action<object>? Settled;

    /// <summary>It shows what the user wants, which the server may not have yet.</summary>
    public bool IsUnsettled(object target) => _unsettled.ContainsKey(target);

    /// <param name="target">What has the switch, the same object at each tap.</param>
    /// <param name="read">Asks how it stands on the server, when an answer got lost.</param>
    /// <param name="set">Takes what the server has.</param>
    public async void Send<T>(
        object target, bool isOn, Func<Task<Result>> send, Func<Task<T>> read, Func<T, bool> isOnIn, Action<bool> set) where T : Result
    {
        if (!_unsettled.TryGetValue(target, out var state)) _unsettled[target] = state = new ServerState { IsOn = !isOn };
        var tap = ++state.Taps;
        var result = await send();
        if (result.IsRequestCanceled)
        {
            _unsettled.Remove(target); // the user has logged out
            return;
        }

        if (result.IsSuccess) (state.IsOn, state.IsKnown) = (isOn, true);
        else if (result.IsLost) state.IsKnown = false;
        if (tap != state.Taps) return;

        Settle(state.IsOn);
        if (!state.IsKnown)
        {
            var answer = await Persistently.Ask(read, isWanted: () => tap == state.Taps);
            if (tap != state.Taps) return;

            if (answer.IsSuccess) Settle(isOnIn(answer));
        }

        _unsettled.Remove(target);

        void Settle(bool isOnThere)
        {
            set(isOnThere);
            Settled?.Invoke(target);
        }
    }

    private sealed class ServerState
    {
        public bool IsOn { get; set; }
        public bool IsKnown { get; set; } = true;
        public int Taps { get; set; }
    }
}
