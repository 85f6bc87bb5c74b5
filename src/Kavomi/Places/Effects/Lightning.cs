using System.Collections;
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Lets a bolt of lightning flash now and then, each time from another side.</summary>
[Downloadable]
public sealed class Lightning : CyclingBehaviour
{
    [Optional] private float _offMin = 10;
    [Optional] private float _offMax = 60;
    [Optional] private SceneObject? _lightningBolt;
    [Optional] private float _onMin = 0.25f;
    [Optional] private float _onMax = 2;

    protected override void Begin()
    {
        if (_lightningBolt == null) return;

        _lightningBolt.SetActive(false);
        StartRoutine(Storm(_lightningBolt));
    }

    private IEnumerator Storm(SceneObject bolt)
    {
        while (true)
        {
            yield return Wait.Seconds(PlaceRandom.Between(_offMin, _offMax));
            bolt.SetActive(true);
            bolt.Transform.Rotate(new Vector3(0, Random.Shared.Next(1, 360), 0));
            yield return Wait.Seconds(PlaceRandom.Between(_onMin, _onMax));
            bolt.SetActive(false);
            // With all times at 0 the frame would never end.
            yield return null;
        }
    }
}
