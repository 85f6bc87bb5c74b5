namespace Modules.Amplitude;

public interface IAmplitudeEvent
{
    string Name { get; }

    IReadOnlyDictionary<string, object> EventProperties { get; }
}

public interface IDecoratableAmplitudeEvent : IAmplitudeEvent
{
    void AddProperty(string key, object value);
}

/// <summary>An event whose constructor fills in its properties.</summary>
public abstract class BaseAmplitudeEvent : IAmplitudeEvent
{
    public abstract string Name { get; }

    public IReadOnlyDictionary<string, object> EventProperties => Properties;

    protected Dictionary<string, object> Properties { get; } = [];
}

/// <summary>An event that others may add properties to.</summary>
public abstract class BaseDecoratableAmplitudeEvent : BaseAmplitudeEvent, IDecoratableAmplitudeEvent
{
    public void AddProperty(string key, object value) => Properties[key] = value;
}

/// <summary>Adds properties to another event, in its constructor, and travels in its place.</summary>
public abstract class AmplitudeEventDecorator(IDecoratableAmplitudeEvent decorated) : IDecoratableAmplitudeEvent
{
    public string Name => decorated.Name;

    public IReadOnlyDictionary<string, object> EventProperties => decorated.EventProperties;

    public void AddProperty(string key, object value) => decorated.AddProperty(key, value);
}

/// <summary>Carries an event to the analytics manager.</summary>
public sealed record AmplitudeEventSignal(IAmplitudeEvent Event);

public interface IAmplitudeEventSignalEmitter : IStartable, IDisposable
{
    void Emit(IAmplitudeEvent amplitudeEvent);
}

/// <summary>Listens to a part of the program and reports what happens there.</summary>
public abstract class BaseAmplitudeEventSignalEmitter(SignalBus signalBus) : IAmplitudeEventSignalEmitter
{
    public void Emit(IAmplitudeEvent amplitudeEvent) => signalBus.Fire(new AmplitudeEventSignal(amplitudeEvent));

    public abstract void Initialize();

    public abstract void Dispose();
}

/// <summary>Hands emitted events to the analytics manager.</summary>
public sealed class AmplitudeEventSignalListener(SignalBus signalBus, AmplitudeManager amplitudeManager) : IStartable, IDisposable
{
    public void Initialize() => signalBus.Subscribe<AmplitudeEventSignal>(OnEmitted);

    public void Dispose() => signalBus.Unsubscribe<AmplitudeEventSignal>(OnEmitted);

    private void OnEmitted(AmplitudeEventSignal signal)
    {
        var properties = signal.Event.EventProperties;
        if (properties.Count == 0) amplitudeManager.LogEvent(signal.Event.Name);
        else amplitudeManager.LogEventWithEventProperties(signal.Event.Name, properties);
    }
}
