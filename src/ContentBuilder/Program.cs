using ContentBuilder.Look;

// dotnet run --project src/ContentBuilder -- look    writes the interface's sounds and animations into content/look
if (args is ["look"])
{
    var look = Path.Combine(Engine.WorldSettings.FindContent(), "look");
    InterfaceSounds.Write(Path.Combine(look, "sounds"));
    LottieAnimations.Write(look);
    return 0;
}

Console.Error.WriteLine("usage: ContentBuilder look");
return 2;
