using ContentBuilder.Bundles;
using ContentBuilder.Look;
using Engine;

// dotnet run --project src/ContentBuilder -- look            writes the interface's sounds and animations into content/look
// dotnet run --project src/ContentBuilder -- world [NAME]    writes the bundles of the sample world into content/files, or one of them
switch (args)
{
    case ["look"]:
        var look = Path.Combine(WorldSettings.FindContent(), "look");
        InterfaceSounds.Write(Path.Combine(look, "sounds"));
        LottieAnimations.Write(look);
        return 0;
    case ["world", .. var names] when names.Length < 2:
        try
        {
            foreach (var (path, size) in new BundleList(WorldSettings.FindContent()).Build(names.FirstOrDefault(""))) Console.WriteLine($"{size / 1024,6} KB  {path}");
            return 0;
        }
        catch (FormatException exception)
        {
            Console.Error.WriteLine(exception.Message);
            return 1;
        }

    default:
        Console.Error.WriteLine("usage: ContentBuilder look | world [NAME]");
        return 2;
}
