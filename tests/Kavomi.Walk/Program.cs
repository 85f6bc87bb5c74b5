using Kavomi.Walk;
using Navigation.Args;

// Walks through the program as a new user would: dotnet run --project tests/Kavomi.Walk [FOLDER FOR PICTURES]
const string EMAIL = "sunny@mail.com";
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

        user.Tap("Sign up");
        user.WaitForText("Signing up opens soon. Log in for now.");
        user.Rest(0.5);
        user.TakePicture("sign-up-comes-soon");

        user.Tap("Log in");
        user.WaitForText("Welcome back");
        user.Rest(0.5);
        user.TakePicture("login");
        user.Type("sunny");
        user.PressEnter();
        user.Type("not-my-password");
        user.Tap("Continue");
        user.WaitForText("That name and password don't go together. Have another look.");
        user.Rest(0.5);
        user.TakePicture("wrong-password");

        user.Tap("Phone");
        user.Rest(0.3);
        user.TakePicture("login-by-phone");
        user.Tap("+44");
        user.Rest(0.5);
        user.TakePicture("country");
        user.Tap("Choose");

        user.Tap("User name");
        user.Type("sunny");
        user.PressEnter();
        user.Type("sunny-side-up");
        user.PressEnter();
        user.WaitForPage(PageId.StartupLoadingPage);
        user.Rest(0.3);
        user.TakePicture("loading");
        user.WaitForData();
        user.AddEmail(EMAIL);
    }

    using (var user = new User(data, pictures))
    {
        user.WaitForPage(PageId.StartupLoadingPage);
        user.WaitForData();
        user.TakePicture("signed-in-at-once");
        user.LogOut();
    }

    using (var user = new User(data, pictures))
    {
        user.Tap("Log in");
        user.Tap("E-mail");
        user.Type(EMAIL);
        user.Rest(0.5);
        user.TakePicture("login-by-email");
        user.Tap("Continue");
        user.WaitForPage(PageId.VerificationPage);
        user.Rest(1.5);
        user.TakePicture("code");
        user.Type(user.ReadCode(EMAIL) == "000000" ? "111111" : "000000");
        user.Tap("Continue");
        user.WaitForText("This code doesn't fit. Check it, or ask for a new one.");
        user.TakePicture("wrong-code");
        user.Erase(6);
        user.Type(user.ReadCode(EMAIL));
        user.Rest(0.3);
        user.TakePicture("right-code");
        user.Tap("Continue");
        user.WaitForPage(PageId.StartupLoadingPage);
        user.WaitForData();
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
