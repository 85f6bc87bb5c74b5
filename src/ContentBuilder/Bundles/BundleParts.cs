using System.Globalization;
using System.Text;
using System.Xml.Linq;
using Engine;
using Engine.Rendering;

namespace ContentBuilder.Bundles;

/// <summary>The parts of a bundle that is being made.</summary>
public sealed class BundleParts
{
    private readonly List<KeyValuePair<string, byte[]>> _parts = [];

    public void Add(string name, byte[] bytes)
    {
        if (_parts.TrueForAll(part => part.Key != name)) _parts.Add(new(name, bytes));
    }

    public void Add(string name, string text) => Add(name, Encoding.UTF8.GetBytes(text));

    public void AddObject(string name, XElement root) => Add($"objects/{name}.xml", new XElement("template", root).ToString());

    public void AddScene(string name, params XElement[] roots) =>
        Add($"scenes/{name}.xml", new XElement("scene", new XAttribute("name", name), roots).ToString());

    /// <returns>The name by which documents refer to it.</returns>
    public string Add(Mesh mesh)
    {
        Add($"meshes/{mesh.Name}{MeshFile.ENDING}", MeshFile.Write(mesh));
        return "meshes/" + mesh.Name;
    }

    /// <summary>Turns a drawing of this folder into a picture of so many pixels each way.</summary>
    /// <returns>The name by which documents refer to it.</returns>
    public string AddPicture(string folder, string name, int side)
    {
        Add($"pictures/{name}.png", DrawnPicture.Draw(Path.Combine(folder, name + ".svg"), side));
        return "pictures/" + name;
    }

    /// <summary>A surface with its colour, roughness and further lines as they stand in material files.</summary>
    public string AddMaterial(string name, Color color, float roughness, params string[] more)
    {
        return AddMaterial(name, ["lit", "_BaseColor " + Write(color), "_Roughness " + Write(roughness), .. more]);
    }

    public string AddMaterial(string name, IEnumerable<string> lines)
    {
        Add(name + MaterialFile.ENDING, string.Join('\n', lines));
        return name;
    }

    public byte[] Pack() => AssetBundleWriter.Write(_parts);

    public static string Write(float number) => number.ToString("0.####", CultureInfo.InvariantCulture);

    public static string Write(System.Numerics.Vector3 vector) => $"{Write(vector.X)} {Write(vector.Y)} {Write(vector.Z)}";

    public static string Write(Color color)
    {
        Color32 bytes = color;
        return $"#{bytes.R:X2}{bytes.G:X2}{bytes.B:X2}{bytes.A:X2}";
    }
}
