/*
 * Keeps Time and derives the look of the place from it. OnUpdate advances Time when AutoIncrement
 * is on, calls SetTime once it has moved far enough, and then works out CurrentDayStatus. SetTime
 * writes sun, key lights, sky, clouds, particles, shader globals and surroundings, and raises
 * TimeUpdated last; DayStatusChanged follows from OnUpdate when the status differs. A listener to
 * TimeUpdated therefore still reads the status worked out before.
 */
using System.Numerics;
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

public enum DayStatus
{
    None = 0,
    Night = 1,
    Day = 2,
    Morning = 3,
}

/// <summary>Gives a set location its time of day, from 0 to 1 with noon at 0.5: sun, sky, fog and ambient light follow it.</summary>
[Downloadable]
public sealed class DayNightController2 : Component
{
    private const float MORNING_TIME = 0.25f;
    private const float MID_DAY_TIME = 0.5f;
    private const float NIGHT_TIME = 0.75f;
    private const float SMALLEST_CHANGE = 0.0001f;

    [Optional] private bool _autoIcrement;
    [Optional] private Material? _skybox;
    [Optional] private Gradient _skyboxColour = new((0, Color.WHITE));
    [Optional] private Transform? _clouds;
    [Optional] private float _cloudOffset;
    [Optional] private Light? _sun;
    [Optional] private Gradient _sunColour = new((0, Color.WHITE));
    [Optional] private float _northHeading = 136;
    [Optional] private float _tilt = 60;
    [Optional] private Light[] _keyLights = [];
    [Optional] private Gradient _keyLightColour = new((0, Color.WHITE));
    [Optional] private Surroundings? _surroundings;
    [Optional] private Gradient _ambientColour = new((0, Color.WHITE));
    [Optional] private Gradient _cloudColor = new((0, Color.WHITE));
    [Optional] private ParticleSystem[] _particleSystems = [];
    [Optional] private AnimationCurve _timeParticlesAlphaCurve = new(new CurveKey(0, 1));

    /// <summary>
    /// The time last applied. It stays put between calls of SetTime, so slow steps add up until
    /// they pass SMALLEST_CHANGE.
    /// </summary>
    private float _prevTime;
    private float _deltaTime;

    public event Action<float>? TimeUpdated;

    public event Action<DayStatus>? DayStatusChanged;

    [Optional] public float StartTime { get; set; } = 0.255f;

    /// <summary>Days in a second.</summary>
    [Optional] public float Speed { get; set; } = 1;

    [Optional] public Gradient FogColour { get; private set; } = new((0, Color.WHITE));

    public float Time { get; private set; } = MID_DAY_TIME;

    public bool AutoIncrement
    {
        get => _autoIcrement;
        set => _autoIcrement = value;
    }

    public DayStatus CurrentDayStatus { get; private set; }

    public float GetMidDayTime() => MID_DAY_TIME;

    public void Run() => SetTime(Time);

    public void SetTime(float time)
    {
        _prevTime = Time = time;
        TurnSun(time);
        foreach (var light in _keyLights) light.Color = _keyLightColour.Evaluate(time);
        _skybox?.SetFloat("_Rotation", 85 + (time - MID_DAY_TIME) * 20);
        _skybox?.SetColor("_SkyTint", _skyboxColour.Evaluate(time));
        if (_clouds != null) _clouds.EulerAngles = new Vector3(0, _cloudOffset + time * 45, 0);
        foreach (var particles in _particleSystems)
        {
            if (particles.Material is { } material) material.Color = material.Color.WithAlpha(_timeParticlesAlphaCurve.Evaluate(time));
        }

        ShaderGlobals.SetColor("_CloudColor", _cloudColor.Evaluate(time));
        // 0 from one third to two thirds of the day, 1 up to a sixth and from five sixths on; at
        // 0.25 it is 0.5.
        ShaderGlobals.SetFloat("_NightFade", Math.Clamp(3 * MathF.Abs(2 * time - 1) - 1, 0, 1));
        if (_surroundings != null)
        {
            (_surroundings.FogColor, _surroundings.SkyLight) = (FogColour.Evaluate(time), _ambientColour.Evaluate(time));
            _surroundings.Apply();
        }

        TimeUpdated?.Invoke(time);
    }

    /// <summary>Lets the day pass from where it stands; 0 stops it.</summary>
    public void SetSpeed(float speed)
    {
        (Speed, AutoIncrement) = (speed, speed != 0);
        // Turns the present time back into seconds, so that the next update goes on from it: time
        // 0.5 at speed 0.01 gives 50 seconds, and 50 * 0.01 is 0.5 again. A time to start from
        // must thus be set before this call.
        _deltaTime = speed != 0 ? Time / speed : Time;
    }

    protected override void OnCreated() => _prevTime = Time = StartTime;

    protected override void OnUpdate()
    {
        if (Engine.Time.DeltaTime == 0) return;

        if (AutoIncrement)
        {
            _deltaTime += Engine.Time.DeltaTime;
            var days = _deltaTime * Speed;
            // Keeps the fraction: 2.3 gives 0.3, and with a negative speed -0.2 gives 0.8.
            Time = days - MathF.Floor(days);
        }

        if (MathF.Abs(Time - _prevTime) > SMALLEST_CHANGE) SetTime(Time);

        var status = GetDayStatus();
        if (status == CurrentDayStatus) return;

        CurrentDayStatus = status;
        DayStatusChanged?.Invoke(status);
    }

    /// <summary>
    /// The arms are tried in order, so the second needs no lower bound: 0.25 is Morning, 0.5 is Day
    /// and 0.75 is Night.
    /// </summary>
    private DayStatus GetDayStatus() => Time switch
    {
        < MORNING_TIME or >= NIGHT_TIME => DayStatus.Night,
        < MID_DAY_TIME => DayStatus.Morning,
        _ => DayStatus.Day,
    };

    private void TurnSun(float time)
    {
        if (_sun == null) return;

        var down = Turn(Vector3.UnitX, 90);
        var noon = down * Turn(Vector3.UnitZ, _northHeading) * Turn(Vector3.UnitY, _tilt);
        // Each factor turns about axes already turned by those before it, so their order matters.
        // The last one is 0 degrees at noon, -90 at 0.25 and 90 at 0.75.
        _sun.Transform.Rotation = noon * Turn(Vector3.UnitX, time * 360 - 180);
        // Spreads the gradient over the daylight half: 0.25 reads its start, 0.5 its middle and
        // 0.75 its end; the night holds the nearest end.
        _sun.Color = _sunColour.Evaluate(Math.Clamp(time * 2 - 0.5f, 0, 1));
    }

    private static Quaternion Turn(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(degrees));
}
