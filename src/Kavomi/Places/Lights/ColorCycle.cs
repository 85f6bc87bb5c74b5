using System.Collections;
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Fades lights and glowing materials together from one colour of a list to the next.</summary>
/// <param name="property">The material's colour, such as "_BaseColor". Its alpha stays.</param>
internal sealed class ColorCycle(Light[] lights, Material[] materials, string property, Color[] colors)
{
    private readonly float[] _startMatAlpha = [.. materials.Select(material => material.GetColor(property).A)];
    private int _colorNumber;

    public bool HasColors => colors.Length > 0;

    public float GetStartAlpha(int material) => _startMatAlpha[material];

    /// <summary>Fades to the next colour. Fades that overlap all write, and each counts.</summary>
    public IEnumerator Fade(float seconds)
    {
        if (!HasColors) yield break;

        var target = colors[_colorNumber];
        Color[] lightsBefore = [.. lights.Select(light => light.Color)];
        Color[] materialsBefore = [.. materials.Select(material => material.GetColor(property))];
        for (var passed = 0f; passed < seconds;)
        {
            passed += Time.DeltaTime;
            Set(lightsBefore, materialsBefore, target, Math.Clamp(passed / seconds, 0, 1));
            yield return null;
        }

        Set(lightsBefore, materialsBefore, target, 1);
        _colorNumber = (_colorNumber + 1) % colors.Length;
    }

    private void Set(Color[] lightsBefore, Color[] materialsBefore, Color target, float share)
    {
        for (var i = 0; i < lights.Length; i++) lights[i].Color = Color.Lerp(lightsBefore[i], target, share);
        for (var i = 0; i < materials.Length; i++)
            materials[i].SetColor(property, Color.Lerp(materialsBefore[i], target, share).WithAlpha(_startMatAlpha[i]));
    }
}
