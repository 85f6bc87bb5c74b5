using System.Diagnostics;
using System.Net;
using System.Text;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using Ravura.VideoServer;

namespace LocalServer.Tests;

/// <summary>The client recognizes some refusals by their text, and a few things must never be told.</summary>
public class RefusalTests
{
    private const long GONE = 999_999_999;

    [Theory]
    [InlineData("GET", "client/api/Template/114/level", null, ":403")]
    [InlineData("PUT", "client/api/Template/119", """{"name":"forbiddenword"}""", "TemplateNameModerationNotPassed")]
    [InlineData("PATCH", "client/api/assets/UserSound/1", """{"name":"Stairs"}""", "UserSoundNameNotUnique")]
    [InlineData("PATCH", "client/api/me", """{"bio":"a forbiddenword"}""", "This profile bio is inappropriate.")]
    [InlineData("POST", "client/api/crew/join", """{"CrewId":4}""", "AnotherCrewMember")]
    [InlineData("POST", "client/api/crew/1/request/40/approve", null, "AnotherCrewMember")]
    [InlineData("PUT", "client/api/crew/1", """{"Name":"paper boats"}""", "is used already")]
    [InlineData("DELETE", "client/api/crew/1/member/40", null, "Member is not found or not accessible")]
    [InlineData("DELETE", "client/api/crew/1/member/4", null, "InsufficientAccessLevel")]
    [InlineData("POST", "chats/api/chat/204/message", """{"Text":"still here"}""", "UserNotMember")]
    [InlineData("GET", "client/api/start-pack/default-user-assets", null, "AccountBlocked")]
    public async Task A_refusal_holds_the_text_that_the_client_looks_for(string method, string path, string? body, string text)
    {
        await using var server = await TestServer.StartAsync(settings => settings.BlockedUsers = text == "AccountBlocked" ? ["sunny"] : []);
        var token = await server.SignInSampleUserAsync();
        if (text == "UserNotMember") await server.AskAsync("DELETE", "chats/api/chat/204", credential: token);

        using var answer = await server.SendAsync(method, path,
            body is null ? null : new StringContent(body, Encoding.UTF8, "application/json"), token);

        Assert.False(answer.IsSuccessStatusCode);
        Assert.Contains(text, await answer.Content.ReadAsStringAsync());
    }

    /// <summary>Else the user would read that his connection has failed.</summary>
    [Fact]
    public async Task The_client_is_told_when_what_it_changes_is_gone()
    {
        await using var server = await TestServer.StartAsync();
        var sunny = await server.OpenClientOfSampleUserAsync();

        Result[] answers =
        [
            await sunny.Report(GONE, new ReportData { Message = "odd", ReasonId = 1 }),
            await sunny.RenameTemplate(GONE, "Later"),
            await sunny.UpdateUserSoundNameAsync(GONE, "Later"),
            await sunny.LikeVideoAsync(GONE),
        ];

        Assert.All(answers, answer => Assert.True(answer.IsGone, answer.ErrorMessage));
    }

    [Fact]
    public async Task What_belongs_to_others_is_not_there()
    {
        await using var server = await TestServer.StartAsync();
        var (owner, other) = (await server.SignInSampleUserAsync(), await server.MakeAccountAsync());
        var own = await server.ReadAsync<UserSoundFullInfo>("client/api/assets/UserSound/1", owner);

        foreach (var (method, path, body) in new (string, string, object?)[]
        {
            ("GET", "client/api/assets/UserSound/1", null), ("PATCH", "client/api/assets/UserSound/1", new { name = "mine" }),
            ("GET", "chats/api/chat/201", null), ("DELETE", "videos/video/5", null), ("POST", "videos/video/5/access", new { Access = 3 }),
            ("POST", "client/api/character/1002/name/Mine", null), ("DELETE", "client/api/Outfit/401", null),
            ("GET", "client/api/crew/1/requests", null),
        })
        {
            using var answer = await server.SendAsync(method, path, body, other);
            using var stranger = await server.SendAsync(method, path, body);
            Assert.True(answer.StatusCode is HttpStatusCode.NotFound or HttpStatusCode.Forbidden, path);
            Assert.Equal(HttpStatusCode.Unauthorized, stranger.StatusCode);
        }
        Assert.Equal("Kettle beat", own.Name);
    }

    [Fact]
    public async Task No_output_tells_passwords_or_tokens()
    {
        await using var server = await TestServer.StartAsync();
        var folder = Directory.CreateTempSubdirectory("local-server-output");
        using var process = Process.Start(new ProcessStartInfo("dotnet",
            [Path.Combine(AppContext.BaseDirectory, "LocalServer.dll"), "--port", "0", "--ends-with-input", "true", "--data", folder.FullName])
        {
            RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true,
        })!;
        var root = (await process.StandardOutput.ReadLineAsync())!["Listening on ".Length..];
        using var http = new HttpClient { DefaultRequestHeaders = { { "Authorization", server.ClientCredential } } };
        var token = "";
        foreach (var password in new[] { server.Settings.SampleUser.Password, "wrong-password" })
        {
            using var form = new MultipartFormDataContent { { new StringContent("password"), "grant_type" },
                { new StringContent("sunny"), "username" }, { new StringContent(password), "password" } };
            using var answer = await http.PostAsync(root + "auth/connect/token", form);
            token += await answer.Content.ReadAsStringAsync();
        }
        await http.PostAsync(root + "auth/account/register", new StringContent("""{"password":"broken-json", """));
        process.StandardInput.Close();

        var output = await process.StandardOutput.ReadToEndAsync() + await process.StandardError.ReadToEndAsync();
        Assert.Contains("access_token", token);
        foreach (var secret in new[] { server.Settings.SampleUser.Password, "wrong-password", "broken-json", "Bearer", "Basic", "eyJ" })
            Assert.DoesNotContain(secret, output);
        await process.WaitForExitAsync();
        folder.Delete(recursive: true);
    }
}
