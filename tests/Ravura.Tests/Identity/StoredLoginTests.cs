/*
 * Exercises the storage of a login against real files in a temporary folder. xUnit builds a new
 * instance of the class for each test, so the folder is not shared between tests, and Dispose
 * removes it with its contents. Open stands for an app start: it makes a storage with nothing in
 * memory and loads it, so a value read through a later Open must have come from disk. Some tests
 * write the encrypted or the plain legacy file by hand first, to set up a state that a normal save
 * would not produce.
 */
using Ravura.Authorization;
using Ravura.Encryption;
using Ravura.Http;

namespace Ravura.Tests.Identity;

public sealed class StoredLoginTests : IDisposable
{
    private static readonly EncryptionKeys KEYS = new("0123456789ABCDEFGHIJKLMNOPQRSTUV", "0123456789ABCDEF");

    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private string Encrypted => Path.Combine(_folder, "user_data");

    private string Legacy => Path.Combine(_folder, "auth_data");

    /// <summary>
    /// Without an argument the same keys are used again, so that one storage can read what another
    /// one wrote. Load comes before the storage is handed out, as the tests read UserData at once.
    /// </summary>
    private UserDataStorage Open(EncryptionKeys? keys = null)
    {
        var storage = new UserDataStorage(_folder, new DataEncryptionHelper(keys ?? KEYS));
        storage.Load();
        return storage;
    }

    private static UserData Login(string token) => new() { QmEnvironment = QMEnvironment.Stage, Token = new AuthToken(token, null) };

    [Fact]
    public void It_is_unreadable_for_others()
    {
        Open().Save(Login("secret"));

        Assert.Equal(
            """{"QmEnvironment":2,"Token":{"Value":"secret","RefreshToken":null}}""",
            new DataEncryptionHelper(KEYS).Decrypt(File.ReadAllText(Encrypted)));
        // File.GetUnixFileMode is not supported on Windows, hence the check. Elsewhere the mode
        // must be exactly read and write for the owner.
        if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Encrypted));
    }

    [Fact]
    public void The_file_of_an_older_version_is_read_and_replaced()
    {
        File.WriteAllText(Legacy, """{"QmEnvironment":5,"Token":{"Value":"old","RefreshToken":"r"}}""");

        var storage = Open();
        // Taken before the save, so that the assertion below sees what came from the legacy file
        // and not the new login.
        var old = storage.UserData!;
        storage.Save(Login("new"));

        Assert.Equal((QMEnvironment.ProductionUSA, "old", "r"), (old.QmEnvironment, old.Token!.Value, old.Token.RefreshToken));
        Assert.False(File.Exists(Legacy));
        Assert.Equal("new", Open().UserData!.Token!.Value);
    }

    [Theory]
    [InlineData("")]
    [InlineData("cut of")]
    [InlineData("AAAA")]
    [InlineData("qrvM3e7/ABEiM0RVZneImQ==")]
    public void A_damaged_file_counts_as_no_login(string content)
    {
        File.WriteAllText(Encrypted, content);

        var storage = Open();

        Assert.False(storage.HasSavedData);
        Assert.Null(storage.UserData);
        // Damage must not block the next login: the save has to replace the unreadable content,
        // and a fresh load has to find it.
        storage.Save(Login("new"));
        Assert.Equal("new", Open().UserData!.Token!.Value);
    }

    [Fact]
    public void An_unfinished_sign_up_leaves_the_stored_login_until_it_is_done()
    {
        Open().Save(Login("mine"));

        Open().SaveSignUp(Login("new"));

        var storage = Open();
        Assert.Equal(("mine", "new"), (storage.UserData!.Token!.Value, storage.SignUp!.Token!.Value));
        // Saving the pending sign-up as the login also ends it, so a fresh load finds "new" as the
        // login and no sign-up.
        storage.Save(storage.SignUp);
        Assert.Equal("new", Open().UserData!.Token!.Value);
        Assert.Null(Open().SignUp);
    }

    [Fact]
    public void A_save_that_was_killed_leaves_the_former_login()
    {
        Open().Save(Login("former"));
        // Imitates the temporary file of an interrupted save. Load has to pass over it, and Clear
        // has to delete it too, since the folder must end up empty.
        File.WriteAllText(Encrypted + ".0815.tmp", "half of the ne");

        var storage = Open();

        Assert.Equal("former", storage.UserData!.Token!.Value);
        storage.Clear();
        Assert.Empty(Directory.GetFiles(_folder));
    }

    [Fact]
    public void A_save_that_fails_leaves_the_former_login()
    {
        File.WriteAllText(Legacy, """{"QmEnvironment":1,"Token":{"Value":"former"}}""");
        // A directory in the place of the file makes the write fail on every platform. Save must
        // not throw, and must leave the legacy file, from which the next Open still reads
        // "former".
        Directory.CreateDirectory(Encrypted);

        Open().Save(Login("new"));

        Assert.Equal("former", Open().UserData!.Token!.Value);
    }

    [Fact]
    public void Nothing_of_it_is_left_after_a_logout()
    {
        Open().Save(Login("one"));
        // Loads the file with keys that don't fit it. Whatever this leaves in the folder must be
        // gone after Clear as well, because the last assertion counts all files.
        Open(new EncryptionKeys("ZZZZZZZZZZZZZZZZZZZZZZZZZZZZZZZZ", "ZZZZZZZZZZZZZZZZ"));
        var storage = Open();
        storage.Save(Login("two"));

        storage.Clear();

        Assert.Null(storage.UserData);
        Assert.Empty(Directory.GetFiles(_folder));
    }

    [Fact]
    public void A_device_keeps_the_keys_that_it_made()
    {
        var path = Path.Combine(_folder, "device_keys");

        var keys = EncryptionKeys.OfDevice(path);

        Assert.Equal(keys.Key, EncryptionKeys.OfDevice(path).Key);
        // Damages whatever files OfDevice made, without relying on their names. The next call must
        // then come up with new keys instead of failing.
        foreach (var file in Directory.GetFiles(_folder)) File.WriteAllText(file, "damaged");
        Assert.NotEqual(keys.Key, EncryptionKeys.OfDevice(path).Key);
    }
}
