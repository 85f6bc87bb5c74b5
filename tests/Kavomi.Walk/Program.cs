using Kavomi.Walk;
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Pages.UserProfile;

// Walks through the program as a new user would: dotnet run --project tests/Kavomi.Walk [FOLDER FOR PICTURES]
const string EMAIL = "sunny@mail.com";
var pictures = args.FirstOrDefault() ?? "artifacts/walk";
var data = Directory.CreateTempSubdirectory("kavomi-walk-").FullName;
try
{
    Visit(LogInForTheFirstTime);
    Visit(ComeBack);
    Visit(LogInByEmail);
    File.WriteAllText(Path.Combine(data, "user_data"), "damaged");
    Visit(LoseLoginAndServer);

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

void Visit(Action<User> visit)
{
    using var user = new User(data, pictures);
    visit(user);
}

void LogInForTheFirstTime(User user)
{
    user.Rest(0.6);
    user.TakePicture("greeting");
    user.WaitForPage(PageId.OnBoardingPage);
    user.Rest(1);
    user.TakePicture("entry-page");
    user.Tap("Sign up");
    user.WaitForText("Signing up opens soon. Log in for now.");
    user.TakePicture("sign-up-comes-soon");

    user.Tap("Log in");
    user.WaitForText("Welcome back");
    user.TakePicture("login");
    EnterNameAndPassword(user, "not-my-password");
    user.WaitForText("That name and password don't go together. Have another look.");
    user.TakePicture("wrong-password");
    user.Tap("Phone");
    user.TakePicture("login-by-phone");
    user.Tap("+44");
    user.TakePicture("country");
    user.Tap("Choose");

    user.Tap("User name");
    EnterNameAndPassword(user, "sunny-side-up");
    user.WaitForPage(PageId.Feed);
    user.WaitForData();
    WatchVideos(user);
    VisitProfiles(user);
    user.AddEmail(EMAIL);
}

static void VisitProfiles(User user)
{
    user.Tap<UserProfileButton>();
    user.WaitForPage(PageId.UserProfile);
    user.Rest(1);
    user.TakePicture("profile-of-a-friend");
    user.Tap("Friends");
    user.Tap("Unfollow");
    user.WaitForText("Follow back");
    user.Rest(1);
    user.TakePicture("not-followed-any-more");
    user.Tap("Follow back");
    user.Rest(1);
    user.SwipeUp();
    user.TakePicture("videos-of-a-friend");
    user.Tap<VideoListItem>();
    user.WaitForPage(PageId.Feed);
    user.Rest(1);
    user.TakePicture("video-of-a-friend");
    user.GoBack();
    user.WaitForPage(PageId.UserProfile);
    user.GoBack();
    user.WaitForPage(PageId.Feed);

    user.Tap("Me");
    user.WaitForPage(PageId.UserProfile);
    user.Rest(1);
    user.TakePicture("own-profile");
    user.Tap("Followers");
    user.WaitForPage(PageId.FollowersPage);
    user.Rest(1);
    user.TakePicture("followers");
    user.Tap("Following");
    user.Rest(1);
    user.TakePicture("followed-people");
    user.GoBack();
    user.WaitForPage(PageId.UserProfile);
    EditProfile(user);
    LookAtSettings(user);
}

static void EditProfile(User user)
{
    user.Tap("Edit profile");
    user.WaitForPage(PageId.EditProfile);
    user.TakePicture("edit-profile");
    user.Tap("Links");
    user.WaitForPage(PageId.EditBioLinks);
    user.TakePicture("edit-links");
    user.GoBack();
    user.WaitForPage(PageId.EditProfile);
    user.Tap("Name");
    user.WaitForPage(PageId.EditUsername);
    user.Tap<InputField>();
    user.Erase(5);
    user.Type("robin");
    user.WaitForText("Somebody already has this name.");
    user.Rest(0.5);
    user.TakePicture("name-taken");
    user.GoBack();
    user.Tap("Leave");
    user.WaitForPage(PageId.EditProfile);
    user.Tap("About you");
    user.WaitForPage(PageId.EditBio);
    user.Type(" I dance a lot.");
    user.TakePicture("edit-bio");
    user.GoBack();
    user.Tap("Stay");
    user.Tap("Save");
    user.WaitForPage(PageId.EditProfile);
    user.TakePicture("bio-saved");
    user.Rest(2.5);
    user.GoBack();
    user.WaitForPage(PageId.UserProfile);
}

static void LookAtSettings(User user)
{
    user.Tap<OpenSettingsButton>();
    user.WaitForPage(PageId.AppSettings);
    user.TakePicture("settings");
    user.Tap("Quality and memory");
    user.WaitForPage(PageId.AdvancedSettings);
    user.TakePicture("quality-and-memory");
    user.GoBack();
    user.WaitForPage(PageId.AppSettings);
    user.Tap("Privacy");
    user.WaitForPage(PageId.PrivacySettings);
    user.TakePicture("privacy");
    user.Tap("Blocked people");
    user.WaitForPage(PageId.BlockedAccountsPage);
    user.TakePicture("blocked-people");
    user.GoBack();
    user.WaitForPage(PageId.PrivacySettings);
    user.GoBack();
    user.WaitForPage(PageId.AppSettings);
    user.Tap("Manage account");
    user.WaitForPage(PageId.ManageAccountPage);
    user.Rest(0.5);
    user.TakePicture("account");
    user.GoBack();
    user.WaitForPage(PageId.AppSettings);
}

static void WatchVideos(User user)
{
    user.WaitForText("Swipe up for the next video");
    user.Rest(1);
    user.TakePicture("first-video");
    user.SwipeUp();
    user.Rest(1);
    user.TakePicture("second-video");
    user.Tap("Friends");
    user.Rest(1);
    user.TakePicture("videos-of-friends");
}

void ComeBack(User user)
{
    user.WaitForPage(PageId.Feed);
    user.WaitForData();
    user.TakePicture("signed-in-at-once");
    user.Tap("Me");
    user.WaitForPage(PageId.UserProfile);
    user.Rest(0.5);
    user.Tap<OpenSettingsButton>();
    user.WaitForPage(PageId.AppSettings);
    user.SwipeUp();
    user.Tap("Log out");
    user.WaitForPage(PageId.OnBoardingPage);
}

void LogInByEmail(User user)
{
    user.Tap("Log in");
    user.Tap("E-mail");
    user.Type(EMAIL[..^4]);
    user.PressEnter();
    user.Type(EMAIL[^4..]);
    user.TakePicture("login-by-email");
    user.Tap("Continue");
    user.WaitForPage(PageId.VerificationPage);
    user.TakePicture("code");
    user.Type(user.ReadCode(EMAIL) == "000000" ? "111111" : "000000");
    user.Tap("Continue");
    user.WaitForText("This code doesn't fit. Check it, or ask for a new one.");
    user.TakePicture("wrong-code");
    user.Erase(6);
    user.Type(user.ReadCode(EMAIL));
    user.TakePicture("right-code");
    user.Tap("Continue");
    user.WaitForPage(PageId.Feed);
    user.WaitForData();
}

static void LoseLoginAndServer(User user)
{
    user.ExpectErrors("The stored login cannot be read");
    user.WaitForPage(PageId.OnBoardingPage);
    user.Tap("Log in");
    user.WaitForText("Welcome back");
    user.Type("sunny");
    user.PressEnter();
    user.Type("sunny-side-up");

    // It comes back by itself soon, but not before the program has noticed.
    User.StopServer();
    user.PressEnter();
    user.WaitForPage(PageId.NoConnectionPage);
    user.TakePicture("server-gone");
    user.Tap("Try again");
    user.WaitForPage(PageId.OnBoardingPage);
    user.Tap("Log in");
    EnterNameAndPassword(user, "sunny-side-up");
    user.WaitForPage(PageId.Feed);
    user.WaitForData();
}

static void EnterNameAndPassword(User user, string password)
{
    user.Type("sunny");
    user.PressEnter();
    user.Type(password);
    user.PressEnter();
}
