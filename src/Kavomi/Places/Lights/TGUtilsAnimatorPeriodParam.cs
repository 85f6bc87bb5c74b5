/*
 * Begin starts a routine that waits for a random period, fires the trigger and repeats while _loop
 * is set. The flag is read after each firing, so the trigger fires once even without it.
 */
using System.Collections;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Fires an animator's trigger at random intervals.</summary>
[Needs(typeof(Animator))]
[Downloadable]
public sealed class TGUtilsAnimatorPeriodParam : CyclingBehaviour
{
    [Optional] private float _periodMin = 2;
    [Optional] private float _periodMax = 4;
    [Optional] private int _indexMin = 1;
    [Optional] private int _indexMax = 1;

    /// <summary>Puts a random number behind the trigger's name, the upper end excluded.</summary>
    [Optional] private bool _useIndex;

    [Optional] private string _paramName = "Start";
    [Optional] private bool _loop = true;

    protected override void Begin() => StartRoutine(ChangeParam());

    private IEnumerator ChangeParam()
    {
        var animator = GetComponent<Animator>()!;
        do
        {
            yield return Wait.Seconds(PlaceRandom.Between(_periodMin, _periodMax));
            // Next accepts equal limits but throws when the upper one is smaller, which Math.Max
            // prevents. Limits 1 and 1 give "Start1"; 1 and 3 give "Start1" or "Start2".
            animator.SetTrigger(_useIndex ? _paramName + Random.Shared.Next(_indexMin, Math.Max(_indexMax, _indexMin)) : _paramName);
            // Gives the frame back even when both periods are 0.
            yield return null;
        }
        while (_loop);
    }
}
