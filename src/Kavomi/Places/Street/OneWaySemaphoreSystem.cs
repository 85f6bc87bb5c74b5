/*
 * Runs a crossing as a chain of routines in which each phase starts the next. SetFlow begins with
 * yellow and green for cars, or green for walkers; StartFlick then hands over to the base class,
 * whose OnUpdate calls Blink and at last EndFlick. EndFlick leads through red to
 * ChangeSemaphoreState, which swaps the turn and calls SetFlow again. A derived class that
 * overrides a step must keep this chain going, or the lights stand still.
 */
using System.Collections;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A crossing where cars and walkers take turns.</summary>
[Downloadable]
public class OneWaySemaphoreSystem : SemaphoreSystem
{
    [Optional] protected ViewCarSemaphore[] FirstWayCarLights { get; private set; } = [];

    /// <summary>The lights of the way whose turn it is.</summary>
    protected ViewCarSemaphore[] CurCarLights { get; set; } = [];

    /// <summary>
    /// False at first, so cars begin. ResetLights leaves it alone, so a further Begin goes on with
    /// the turn it holds.
    /// </summary>
    private bool _isPeoplesTurn;

    protected override void ResetLights()
    {
        // Must happen before SetFlow, whose routines light only the lamps in CurCarLights.
        CurCarLights = FirstWayCarLights;
        foreach (var light in FirstWayCarLights) Stop(light);
        foreach (var light in AllPeopleLights) Stop(light);
    }

    protected override void SetFlow()
    {
        // Set before the routine starts, because Blink and EndFlick choose their lamps by it.
        CurrentFlickType = _isPeoplesTurn ? FlickType.PeopleGreen : FlickType.CarGreen;
        StartRoutine(_isPeoplesTurn ? PeopleLights() : YellowOn());
    }

    protected override void ChangeSemaphoreState()
    {
        _isPeoplesTurn = !_isPeoplesTurn;
        SetFlow();
    }

    protected override void Blink(bool isLit)
    {
        if (CurrentFlickType == FlickType.PeopleGreen) Array.ForEach(AllPeopleLights, light => light.ChangeGreenEmission(isLit));
        else Array.ForEach(CurCarLights, light => light.ChangeGreenEmission(isLit));
    }

    protected override void EndFlick()
    {
        if (CurrentFlickType == FlickType.PeopleGreen)
        {
            foreach (var light in AllPeopleLights)
            {
                light.ChangeGreen(false);
                light.ChangeRed(true);
            }

            // Walkers have no yellow, so this goes straight to the pause in which all wait.
            StartRoutine(Red());
            return;
        }

        foreach (var light in CurCarLights) EndGreen(light);
        StartRoutine(YellowOff());
    }

    protected IEnumerator YellowOn()
    {
        // Red stays lit beside yellow until BeginGreen puts it out.
        foreach (var light in CurCarLights) light.ChangeYellow(true);
        yield return Wait.Seconds(YellowTime);
        yield return Green();
    }

    protected IEnumerator PeopleLights()
    {
        foreach (var light in AllPeopleLights)
        {
            light.ChangeRed(false);
            light.ChangeGreen(true);
        }

        yield return Wait.Seconds(PeopleTime);
        // The routine ends here; the blinking is counted in OnUpdate, and EndFlick carries on.
        StartFlick();
    }

    protected virtual void BeginGreen(ViewCarSemaphore light)
    {
        light.ChangeRed(false);
        light.ChangeYellow(false);
        light.ChangeGreen(true);
    }

    protected virtual void EndGreen(ViewCarSemaphore light)
    {
        light.ChangeGreen(false);
        light.ChangeYellow(true);
    }

    protected static void Stop(ViewCarSemaphore light)
    {
        light.ChangeGreen(false);
        light.ChangeYellow(false);
        // Arrows are not lit in this class, but derived classes share this method.
        light.ChangeArrow(false);
        light.ChangeRed(true);
    }

    private static void Stop(ViewPeopleSemaphore light)
    {
        light.ChangeGreen(false);
        light.ChangeRed(true);
    }

    private IEnumerator Green()
    {
        foreach (var light in CurCarLights) BeginGreen(light);
        yield return Wait.Seconds(GreenTime);
        StartFlick();
    }

    private IEnumerator YellowOff()
    {
        yield return Wait.Seconds(YellowTime);
        // Yellow has been lit since EndGreen; it goes out just before Red lights the next lamp.
        foreach (var light in CurCarLights) light.ChangeYellow(false);
        yield return Red();
    }

    private IEnumerator Red()
    {
        // After the walkers' turn these lamps are red already, and setting them again changes
        // nothing about the order.
        foreach (var light in CurCarLights) light.ChangeRed(true);
        yield return Wait.Seconds(RedTime);
        ChangeSemaphoreState();
    }
}
