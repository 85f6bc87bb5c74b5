/*
 * Starts a vehicle at every spawn point, wave after wave, while the number on the road is under a
 * limit. OnCreated collects the points, Begin prepares the container and lane speeds and starts
 * SpawnInterval, and this routine calls SpawnWave after random pauses. Each vehicle is linked to
 * this object, and HCVehicle lowers VehicleCount again when it has gone far enough.
 */
using System.Collections;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Sends waves of vehicles out from the objects below it, each of these a lane with a speed of its own.</summary>
[Downloadable]
public sealed class HCTraffic : CyclingBehaviour
{
    [Optional] private int _maxVehicleCount = 50;
    [Optional] private float _minSpawnInterval = 0.3f;
    [Optional] private float _maxSpawnInterval = 1.3f;
    [Optional] private float _maxStartScatter = 3;

    /// <summary>Templates, picked at random.</summary>
    [Optional] private SceneObject[] _vehicle = [];

    [Optional] private float _carLineSpeedVarMin = -5;
    [Optional] private float _carLineSpeedVarMax = 15;

    private Transform[] _spawnPoints = [];
    private float[] _carSpeedVariations = [];
    private Transform? _vehicleContainer;
    /// <summary>
    /// Ends the spawning for good: set when there are no points or a template lacks HCVehicle, and
    /// cleared nowhere.
    /// </summary>
    private bool _locked;

    public int VehicleCount { get; internal set; }

    protected override void OnCreated()
    {
        _spawnPoints = [.. Transform.Children];
        if (_spawnPoints.Length > 0) return;

        Log.Warning(" <color=yellow> No spawn points! </color>");
        _locked = true;
    }

    protected override void Begin()
    {
        // Begin also runs on reactivation; the container and the lane speeds are then kept.
        if (_vehicleContainer == null)
        {
            // Among the roots of its own scene, with which it goes.
            var container = new SceneObject("VehicleContainer", Transform);
            container.Transform.SetParent(null);
            _vehicleContainer = container.Transform;
            _carSpeedVariations = [.. _spawnPoints.Select(_ => PlaceRandom.Between(_carLineSpeedVarMin, _carLineSpeedVarMax))];
        }

        StartRoutine(SpawnInterval());
    }

    private IEnumerator SpawnInterval()
    {
        while (true)
        {
            yield return Wait.Seconds(PlaceRandom.Between(_minSpawnInterval, _maxSpawnInterval));
            if (_locked || _vehicle.Length == 0) yield break;
            // Checked once a wave, not for each vehicle: with 49 of 50 and 8 lanes the wave still
            // goes out whole, making 57.
            if (VehicleCount < _maxVehicleCount) SpawnWave();
            yield return null;
        }
    }

    private void SpawnWave()
    {
        for (var i = 0; i < _spawnPoints.Length; i++)
        {
            var point = _spawnPoints[i];
            var made = PlaceRandom.Pick(_vehicle).Copy(_vehicleContainer);
            (made.Transform.Position, made.Transform.Rotation) = (point.Position + PlaceRandom.InsideBall(_maxStartScatter), point.LocalRotation);
            if (made.GetComponent<HCVehicle>() is not { } vehicle)
            {
                Log.Warning(" <color=yellow> Wrong vehicle! 'HCVehicle' script is required </color>");
                _locked = true;
                return;
            }

            // With the default range, a vehicle of speed 5 comes to between 0 and 20.
            vehicle.Link(this, _carSpeedVariations[i]);
            VehicleCount++;
        }
    }
}
