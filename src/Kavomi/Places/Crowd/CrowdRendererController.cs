/*
 * Holds one quad and a CrowdRenderingMaterialData for each crowd, and passes drawing, tint and
 * release on to all of them. Before Initialise there is nothing to draw; CrowdRenderer calls it on
 * creation and Release on destruction.
 */
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Draws several crowds with the same quad.</summary>
public sealed class CrowdRendererController
{
    private Mesh? _mesh;
    private CrowdRenderingMaterialData[] _renderingDataArray = [];

    public void Initialise(CrowdInstanceData[] crowdData, Material? shader)
    {
        _mesh = CreateMesh();
        _renderingDataArray = [.. crowdData.Select(data => new CrowdRenderingMaterialData(shader, data))];
    }

    public void Render()
    {
        foreach (var crowd in _renderingDataArray) crowd.DrawMeshes(_mesh!);
    }

    public void SetColor(Color color)
    {
        foreach (var crowd in _renderingDataArray) crowd.SetColor(color);
    }

    public void Release()
    {
        _mesh?.DestroyNow();
        foreach (var crowd in _renderingDataArray) crowd.Release();
        // Emptied so that a later Render or SetColor reaches no destroyed mesh or material.
        _renderingDataArray = [];
    }

    private static Mesh CreateMesh() => new()
    {
        Positions = [new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0), new(-0.5f, -0.5f, 0)],
        Coordinates = [new(0, 1), new(1, 1), new(1, 0), new(0, 0)],
        Parts = [[0, 1, 2, 2, 3, 0]],
    };
}
