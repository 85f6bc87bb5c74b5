namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Leads the lights of a crossing through their phases, and tells vehicles when they stand inside it.</summary>
[Needs(typeof(Collider))]
public abstract class SemaphoreSystem : CyclingBehaviour
{
    /// <summary>Seconds of steady green for cars.</summary>
    [Optional] protected float GreenTime { get; private set; } = 8;

    [Optional] protected float YellowTime { get; private set; } = 1.5f;

    /// <summary>Seconds that all wait before the next way is free.</summary>
    [Optional] protected float RedTime { get; private set; } = 1;

    [Optional] protected float PeopleTime { get; private set; } = 6;

    [Optional] protected ViewPeopleSemaphore[] AllPeopleLights { get; private set; } = [];

    /// <summary>Seconds of one step of blinking.</summary>
    [Optional] private float _flickRate = 0.4f;

    [Optional] private int _maxFlickCount = 3;

    private int _currentFlickCount;
    private float _currentFlickRate;
    private bool _greenFlicking, _currentFlickerState;

    protected enum FlickType
    {
        CarGreen = 0,
        Arrow = 1,
        PeopleGreen = 2,
    }

    protected FlickType CurrentFlickType { get; set; }

    protected abstract void SetFlow();

    protected abstract void ChangeSemaphoreState();

    /// <summary>Lights or darkens the lamps that blink now.</summary>
    protected abstract void Blink(bool isLit);

    protected abstract void EndFlick();

    /// <summary>Red for everybody, as before the first phase.</summary>
    protected abstract void ResetLights();

    protected sealed override void Begin()
    {
        (_greenFlicking, _currentFlickerState) = (false, false);
        ResetLights();
        SetFlow();
    }

    protected void StartFlick() => (_currentFlickCount, _greenFlicking, _currentFlickRate) = (0, true, _flickRate);

    protected override void OnUpdate()
    {
        if (!_greenFlicking) return;

        if (_currentFlickCount >= _maxFlickCount)
        {
            _greenFlicking = false;
            EndFlick();
            return;
        }

        _currentFlickRate -= Time.DeltaTime;
        if (_currentFlickRate < 0) Flick();
    }

    protected override void OnCreated()
    {
        var area = GetComponent<Collider>()!;
        area.IsTrigger = true;
        area.TriggerEntered += other => Tell(other, true);
        area.TriggerStaying += other => Tell(other, true);
        area.TriggerExited += other => Tell(other, false);
    }

    private static void Tell(Collider other, bool isInside)
    {
        if (other.SceneObject.Tag is "Car" or "Bcycle" && other.GetComponentInParent<StreetVehicle>() is { } vehicle)
            vehicle.InsideSemaphore = isInside;
    }

    private void Flick()
    {
        _currentFlickRate = _flickRate;
        _currentFlickerState = !_currentFlickerState;
        Blink(_currentFlickerState);
        if (!_currentFlickerState) _currentFlickCount++;
    }
}
