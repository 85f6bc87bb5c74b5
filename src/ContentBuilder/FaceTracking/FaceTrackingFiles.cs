using System.Text.RegularExpressions;

namespace ContentBuilder.FaceTracking;

/// <summary>
/// Makes what the face tracker reads, out of the unpacked npm package @mediapipe/face_mesh: its two networks as ONNX, and the face at
/// rest with its triangles.
/// </summary>
internal static partial class FaceTrackingFiles
{
    private const string ASSETS = "face_mesh_solution_packed_assets";

    public static void Write(string package, string contentRoot)
    {
        var folder = Path.Combine(contentRoot, "face");
        Directory.CreateDirectory(folder);
        var files = Unpack(package);
        File.WriteAllBytes(Path.Combine(folder, "face-detector.onnx"), NetworkConverter.ToOnnx(files["face_detection_short_range.tflite"]));
        File.WriteAllBytes(Path.Combine(folder, "face-landmarks.onnx"), NetworkConverter.ToOnnx(files["face_landmark.tflite"]));
        RestingFaceFile.Write(files["geometry_pipeline_metadata_landmarks.binarypb"], Path.Combine(folder, "resting-face.obj"));
        RecordedFaces.Write(folder);
    }

    /// <summary>The loader script lists where each file lies in the data.</summary>
    private static Dictionary<string, byte[]> Unpack(string package)
    {
        var data = File.ReadAllBytes(Path.Combine(package, ASSETS + ".data"));
        return FileEntry().Matches(File.ReadAllText(Path.Combine(package, ASSETS + "_loader.js")))
            .ToDictionary(file => file.Groups[1].Value, file => data[int.Parse(file.Groups[2].Value)..int.Parse(file.Groups[3].Value)]);
    }

    [GeneratedRegex("""\{"filename": "[^"]*/([^"/]+)", "start": (\d+), "end": (\d+)\}""")]
    private static partial Regex FileEntry();
}
