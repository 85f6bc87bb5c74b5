/*
 * Runs a cycle of two car phases and one for the walkers: ChangeSemaphoreState picks the way,
 * SetFlow picks its lights and starts the routine, EndFlick closes the walkers' phase. ResetLights
 * goes back to the start of the cycle.
 */
namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A crossing of two ways, which take turns with each other and with the walkers.</summary>
[Downloadable]
public class StandardSemaphoreSystem : OneWaySemaphoreSystem
{
    private const int PHASES = 4, PEOPLES_PHASE = 3;

    [Optional] private ViewCarSemaphore[] _secondWayCarLights = [];

    /// <summary>True lets the first way drive, false the second one.</summary>
    [Optional] private bool _blockFirstWay;

    private bool _cachedWay;
    private int _semState;

    protected override void OnCreated()
    {
        base.OnCreated();
        _cachedWay = _blockFirstWay;
    }

    protected override void ResetLights()
    {
        base.ResetLights();
        foreach (var light in _secondWayCarLights) Stop(light);
        (_semState, _blockFirstWay) = (0, _cachedWay);
    }

    protected override void SetFlow()
    {
        CurCarLights = _blockFirstWay ? FirstWayCarLights : _secondWayCarLights;
        _semState = (_semState + 1) % PHASES;
        var isPeoplesTurn = _semState == PEOPLES_PHASE;
        CurrentFlickType = isPeoplesTurn ? FlickType.PeopleGreen : FlickType.CarGreen;
        StartRoutine(isPeoplesTurn ? PeopleLights() : YellowOn());
    }

    protected override void ChangeSemaphoreState()
    {
        // From state 0 with _cachedWay true: first way (state 1), second way (2), then the walkers
        // (3), for whom the way is toggled too.
        _blockFirstWay = _semState < 1 ? _cachedWay : !_blockFirstWay;
        SetFlow();
    }

    protected override void EndFlick()
    {
        // Back at 0, the next change takes _cachedWay again instead of toggling.
        if (CurrentFlickType == FlickType.PeopleGreen) _semState = 0;
        base.EndFlick();
    }
}
