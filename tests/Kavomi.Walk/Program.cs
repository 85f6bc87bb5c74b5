using Kavomi.Walk;
using Navigation.Args;

// Walks through the program as a new user would: dotnet run --project tests/Kavomi.Walk [FOLDER FOR PICTURES]
var pictures = args.FirstOrDefault() ?? "artifacts/walk";
var data = Directory.CreateTempSubdirectory("kavomi-walk-").FullName;
try
{
    using (var user = new User(data, pictures))
    {
        user.Rest(0.6);
        user.TakePicture("greeting");
        user.WaitForPage(PageId.OnBoardingPage);
        user.Rest(1);
        user.TakePicture("entry-page");
    }

    Console.WriteLine("The walk ended well.");
    return 0;
}
catch (Exception exception)
{
    Console.Error.WriteLine($"The walk ended early. {exception.Message}");
    return 1;
}
finally
{
    Directory.Delete(data, recursive: true);
}
