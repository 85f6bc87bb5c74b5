/*
 * Checks what the facade prints while requests fail: no password, code, signature or token, and no
 * line for an answer that only means "not ready yet". ReadLog swaps the console's writers for a
 * StringWriter, runs the calls against a test server and returns the text. As those writers belong
 * to the whole process, the class joins the Console collection, which does not run in parallel
 * with others; a new test that uses ReadLog has to join it too.
 */
using Ravura.AccountVerification.Models;
using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.Tests.Http;

namespace Ravura.Tests.Facade;

/// <summary>They read what is written to the console, where others would write too.</summary>
[CollectionDefinition("Console", DisableParallelization = true)]
public class ConsoleCollection;

[Collection("Console")]
public class LogTests
{
    [Fact]
    public async Task No_secret_reaches_the_log()
    {
        // The reply echoes the path, the Authorization header and the request body, so printing
        // the response of a failed call would give a secret away just as printing the request
        // would.
        using var client = await SignedInClient.StartAsync(
            request => new Reply(500, $"{request.Path} {request.Header("Authorization")} {request.Body}"));
        var ravura = client.Ravura;
        ravura.LogLevel = LogLevel.All;

        var lines = await ReadLog(async () =>
        {
            await ravura.AddVerificationMethod("pass-secret-1");
            await ravura.AddVerificationMethod(VerifiableCredentialType.Email, "kim@example.com", "482917");
            await ravura.ValidatePasswordStrength("pass-secret-1", "kim");
            await ravura.VerifyMyParentEmail("482917");
            await ravura.RegisterAsync(
                new UserRegistrationModel { Credentials = new UsernameAndPasswordCredentials { Username = "kim", Password = "pass-secret-1" } },
                savePassword: true);
            await ravura.DownloadExternalTrackThumbnail(client.Address + "open/uploads/0f8fad5bd9cb469fa165?sign=0f8fad5b");
            await ravura.GetVideoAsync(42);
        });

        // Proves that failures are logged at all; with an empty log the next check would pass
        // without meaning anything.
        Assert.Contains("videos/video/42: 500", lines);
        Assert.All(["secret", "482917", "0f8fad5b", "signature", "Bearer", "Basic"], secret => Assert.DoesNotContain(secret, lines));
    }

    [Fact]
    public async Task Nobody_is_warned_of_a_video_that_is_still_being_processed()
    {
        using var client = await SignedInClient.StartAsync(_ => new Reply(404));

        var lines = await ReadLog(async () =>
        {
            await client.Ravura.GetVideoFileUlr(42);
            await client.Ravura.GetVideoAsync(42);
        });

        // An ordinary 404 is still reported, so the missing file-url line is due to that call and
        // not to a silent log.
        Assert.Contains("videos/video/42: 404", lines);
        Assert.DoesNotContain("file-url", lines);
    }

    [Fact]
    public async Task Nobody_is_warned_of_a_photo_that_is_still_being_converted()
    {
        // Counts the polls. The guard is evaluated for /check only, so the first poll gets 404 and
        // the second falls through to the default reply.
        var checks = 0;
        using var client = await SignedInClient.StartAsync(request => request.Path switch
        {
            "/files/api/File/PreConversionUrl/heic" => new Reply(Body: $$"""
                {"uploadUrl": "http://{{request.Header("Host")}}/source", "checkFileConvertedUrl": "http://{{request.Header("Host")}}/check",
                 "convertedFileUrl": "http://{{request.Header("Host")}}/converted", "uploadId": "u1", "targetFileExtension": ".jpg"}
                """),
            "/client/api/moderate/uploaded-visual/u1/heic" => new Reply(Body: """{"passedModeration": true}"""),
            "/check" when checks++ == 0 => new Reply(404),
            _ => new Reply(),
        });
        var photo = Path.Combine(client.DataFolder, "photo.heic");
        File.WriteAllText(photo, "heic");

        var lines = await ReadLog(async () => Assert.True((await client.Ravura.ConvertAsync(File.OpenRead(photo), photo, "heic")).IsSuccess));

        // Two checks show that the 404 was met and polling went on; the empty text shows that
        // nothing was printed about it.
        Assert.Equal((2, ""), (checks, lines));
    }

    private static async Task<string> ReadLog(Func<Task> action)
    {
        var (screen, errors, log) = (Console.Out, Console.Error, new StringWriter());
        Console.SetOut(log);
        Console.SetError(log);
        try
        {
            await action();
        }
        finally
        {
            // Done in finally, because a failed assertion inside action would otherwise leave
            // later output going to this StringWriter.
            Console.SetOut(screen);
            Console.SetError(errors);
        }

        return log.ToString();
    }
}
