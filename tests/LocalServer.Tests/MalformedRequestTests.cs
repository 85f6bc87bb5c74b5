/*
 * Sends requests that are senseless, misshapen or far too large and checks that the server refuses
 * them instead of failing. The broadest test walks the server's own list of endpoints: RequestsFor
 * builds addresses with PathOf, derives a well-formed body from the handler's parameter type with
 * Fill, and lets Spoil damage it one value at a time. The other tests aim at single paths with one
 * kind of bad input each, and one sends a name that is odd but valid and must survive unchanged.
 */
using System.Collections;
using System.Net;
using System.Net.Http.Headers;
using System.Reflection;
using System.Text;
using System.Text.RegularExpressions;
using LocalServer.Manager;
using LocalServer.Web;
using Microsoft.AspNetCore.Routing;
using Newtonsoft.Json.Linq;

namespace LocalServer.Tests;

/// <summary>Finds the routes by itself, so that a new one is tried too.</summary>
public partial class MalformedRequestTests
{
    /// <summary>
    /// Ends the descent of Fill, which would otherwise never finish for a type that contains
    /// itself. Objects and lists below this depth become null, while plain values one level further
    /// down are still filled.
    /// </summary>
    private const int DEEPEST = 3;

    /// <summary>
    /// Put into each placeholder and query value of a route. The first one also serves for the
    /// requests with damaged bodies, so it should stay the harmless one.
    /// </summary>
    private static readonly string[] NUMBERS = ["1", "-1", "2147483647"];
    /// <summary>
    /// Whole bodies sent whatever type the handler expects. The last one refers to an object id
    /// that the body does not contain.
    /// </summary>
    private static readonly string[] SHAPES = ["{}", "[]", "[null]", "[{}]", "null", "1", "\"text\"", """{"$ref": "1"}"""];

    [Fact]
    public async Task No_request_makes_the_server_fail()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        // Keyed by route, and TryAdd keeps the first entry, so a route that fails many times is
        // reported once, with the first request that did it.
        var failures = new Dictionary<string, string>();

        foreach (var route in server.Service<EndpointDataSource>().Endpoints.OfType<RouteEndpoint>())
        {
            // Only the first method of a route is tried. A route without method metadata would
            // stop the test here.
            var (method, pattern) = (route.Metadata.GetMetadata<HttpMethodMetadata>()!.HttpMethods[0], route.RoutePattern.RawText!);
            // && binds before ||: of the paths ending in /me only the DELETE is left out, while
            // face-swap routes are left out under each method.
            if (method == "DELETE" && pattern.EndsWith("/me") || pattern.Contains("face-swap")) continue;

            // The paths for signing in and registering get the client's credential, the others the
            // token of the signed-in user.
            var credential = pattern.Contains("connect/token") || pattern.Contains("loginwith") || pattern.EndsWith("account/register")
                ? server.ClientCredential
                : token;
            foreach (var (path, body) in RequestsFor(pattern, route.Metadata.GetMetadata<MethodInfo>()))
            {
                var content = body is null ? null : new StringContent(body, Encoding.UTF8, "application/json");
                using var answer = await server.SendAsync(method, path, content, credential, "application/vnd.google.protobuf");
                // Refusals with 4xx are as good as success here. The loop goes on after a failure,
                // so one run names all failing routes.
                if ((int)answer.StatusCode >= 500) failures.TryAdd($"{method} {pattern}", $"{path} {body}");
            }
        }

        Assert.True(failures.Count == 0, string.Join('\n', failures.Select(failure => $"{failure.Key}: {failure.Value}")));
    }

    /// <summary>
    /// In order: a multipart type without its boundary, a form value holding a zero character, a
    /// part that breaks off after its opening line, and a body in which the announced boundary
    /// never occurs.
    /// </summary>
    [Theory]
    [InlineData("client/api/moderate/text", "multipart/form-data", "text")]
    [InlineData("client/api/moderate/text", "application/x-www-form-urlencoded", "text=%00")]
    [InlineData("selfie/reroute", "multipart/form-data; boundary=x", "--x\r\nbroken")]
    [InlineData("selfie/reroute", "multipart/form-data; boundary=x", "cut off")]
    public async Task A_broken_form_is_refused(string path, string type, string body)
    {
        await using var server = await TestServer.StartAsync();
        var form = new StringContent(body, MediaTypeHeaderValue.Parse(type));

        Assert.Equal(HttpStatusCode.BadRequest, await server.StatusOfAsync("POST", path, form, await server.SignInSampleUserAsync()));
    }

    /// <summary>
    /// The first compares a number with a text, the second asks whether a text is greater than a
    /// number, and the third gives the smallest date that DateTime can hold, from which no earlier
    /// one can be reckoned.
    /// </summary>
    [Theory]
    [InlineData("manager/api/Thing?$filter=id eq 'a'")]
    [InlineData("manager/api/Thing?$filter=name gt 1")]
    [InlineData("client/api/crew/top?take=3&skip=0&date=0001-01-01")]
    public async Task A_question_without_sense_is_refused(string path)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        // Stores a record with a numeric id and a text as name, so that the filters have values of
        // the wrong kind to meet.
        await server.AskAsync("POST", "manager/api/Thing", new { id = 0, name = "kettle", parts = new[] { new { id = 0 } } }, token);

        Assert.Equal(HttpStatusCode.BadRequest, await server.StatusOfAsync("GET", path, credential: token));
    }

    /// <summary>Deeper than any address can be: how deep is too deep depends on the machine.</summary>
    [Fact]
    public void Nested_brackets_are_refused_before_they_end_the_server()
    {
        // A parser that calls itself for each bracket uses up the stack, and .NET ends the process
        // on a stack overflow without letting it be caught. Parse therefore has to give up with a
        // Refusal in time, and is called directly here.
        var filter = $"{new string('(', 100_000)}id eq 1{new string(')', 100_000)}";

        Assert.Equal((int)HttpStatusCode.BadRequest, Assert.Throws<Refusal>(() => EntityFilter.Parse(filter)).Status);
    }

    [Theory]
    [InlineData("POST", "client/api/character", "Name")]
    [InlineData("PATCH", "client/api/me", "Bio")]
    [InlineData("POST", "chats/api/chat", "Title")]
    [InlineData("POST", "client/api/outfit", "Name")]
    [InlineData("PUT", "client/api/template/119", "Name")]
    public async Task A_text_that_is_far_too_long_is_refused(string method, string path, string member)
    {
        await using var server = await TestServer.StartAsync();
        // One body serves all five paths: the groups are there for the chat and the item for the
        // outfit, beside the one text of 8000 letters that is under test.
        var body = new Dictionary<string, object>
        {
            [member] = new string('a', 8000), ["GroupIds"] = new[] { 3, 4 }, ["WardrobeIds"] = new[] { 1 },
        };

        using var answer = await server.SendAsync(method, path, body, await server.SignInSampleUserAsync());

        // Looks for the named reason and not the status, since a refusal for another cause could
        // carry the same status.
        Assert.Contains("TextTooLong", await answer.Content.ReadAsStringAsync());
    }

    /// <summary>
    /// One link with a long name, one with a long address, and 900 short ones: each limit is tried
    /// while the other two values stay small.
    /// </summary>
    [Theory]
    [InlineData(1, 8000, 1)]
    [InlineData(1, 1, 8000)]
    [InlineData(900, 1, 1)]
    public async Task Links_that_would_make_every_list_long_are_refused(int count, int lengthOfName, int lengthOfAddress)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        // PadLeft only lengthens. With 8000 the number 0 becomes 7999 letters and a 0; with 1 the
        // numbers up to 899 stay as they are, so the keys never collide.
        var links = Enumerable.Range(0, count).ToDictionary(
            number => $"{number}".PadLeft(lengthOfName, 'a'), _ => new string('a', lengthOfAddress));
        var upload = await server.UploadAsync(token, await TestVideo.BYTES.Value);

        Assert.Equal(HttpStatusCode.BadRequest, await server.StatusOfAsync("PATCH", "client/api/me", new { BioLinks = links }, token));
        Assert.Equal(HttpStatusCode.BadRequest, await server.StatusOfAsync(
            "PUT", $"videos/video/upload-non-level/{upload}", new { IsVideoMessage = true, Links = links }, token));
    }

    [Fact]
    public async Task A_body_of_endlessly_many_parts_is_refused()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        // Written as JSON these are 20,000 pairs of braces, only some 60,000 characters. The
        // number of parts has to be limited, as the size alone is modest.
        var body = new { Name = Enumerable.Repeat(new object(), 20_000) };

        Assert.Equal(HttpStatusCode.BadRequest, await server.StatusOfAsync("POST", "manager/api/Thing", body, token));
    }

    [Fact]
    public async Task A_character_is_called_what_was_typed()
    {
        // Each piece catches a different mistake. The slash would split the path if it were
        // decoded too early, and %41 travels as %2541: decoded once it is the typed text again,
        // decoded twice it becomes A.
        const string name = "50% a/b %41";
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();

        await server.AskAsync("POST", $"client/api/character/1002/name/{Uri.EscapeDataString(name)}", credential: token);

        Assert.Equal(name, (string)(await server.AskAsync("GET", "client/api/character/1002", credential: token))["Name"]!);
    }

    /// <summary>
    /// Yields lazily one request per number, all with the well-formed body, then the same address
    /// with each of SHAPES and each damaged body. A handler without a Body parameter gets only the
    /// first three, without content.
    /// </summary>
    private static IEnumerable<(string Path, string? Body)> RequestsFor(string pattern, MethodInfo? handler)
    {
        // The type argument of the first Body<T> parameter is the type that the JSON is read into.
        var bodyType = handler?.GetParameters().Select(parameter => parameter.ParameterType)
            .FirstOrDefault(type => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Body<>))?.GetGenericArguments()[0];
        var whole = bodyType is null ? null : Fill(bodyType, 0);
        foreach (var number in NUMBERS) yield return (PathOf(pattern, number), whole?.ToString());
        if (whole is null) yield break;

        foreach (var body in SHAPES.Concat(Spoil(whole))) yield return (PathOf(pattern, NUMBERS[0]), body);
    }

    /// <summary>
    /// Fills all placeholders with the same number and appends it under each query name, whether
    /// the route knows that name or not. A route "a/{id}" with -1 becomes
    /// "a/-1?take=-1&amp;skip=-1" and so on.
    /// </summary>
    private static string PathOf(string pattern, string number)
    {
        string[] names =
        [
            "take", "skip", "top", "count", "target", "takeNext", "takePrevious", "takeNewer", "takeOlder", "videoCount", "page", "trackId",
            "genderId", "$top", "$skip", "$takeNext", "$takePrevious",
        ];
        return $"{Parameter().Replace(pattern.TrimStart('/'), number)}?{string.Join('&', names.Select(name => $"{name}={number}"))}";
    }

    /// <summary>The body with one value at a time missing, of another kind, or out of range.</summary>
    private static IEnumerable<string> Spoil(JToken whole)
    {
        // A property has the same path as its value, so properties are passed over to avoid trying
        // each value twice. A body that is a single value has no descendants and yields nothing.
        foreach (var path in (whole as JContainer)?.Descendants().Where(part => part is not JProperty).Select(part => part.Path) ?? [])
        {
            // The replacements depend on the kind of value: {"id": 1, "name": "text"} gives two
            // bodies for the number and three for the text, five in all.
            JToken[] odd = whole.SelectToken(path)!.Type switch
            {
                JTokenType.Integer => [-1, int.MaxValue],
                JTokenType.String => [JValue.CreateNull(), "", new JObject()],
                JTokenType.Array => [JValue.CreateNull(), new JArray()],
                _ => [JValue.CreateNull()],
            };
            foreach (var value in odd)
            {
                // Works on a copy, so that each body has just one wrong value and the paths taken
                // from the whole remain valid.
                var spoilt = whole.DeepClone();
                spoilt.SelectToken(path)!.Replace(value);
                yield return spoilt.ToString(Newtonsoft.Json.Formatting.None);
            }
        }
    }

    /// <summary>
    /// Builds a plausible value for a type. The order of the checks matters: string, byte[] and
    /// dictionaries are also enumerable, so they have to be dealt with before the general case for
    /// lists.
    /// </summary>
    private static JToken Fill(Type type, int depth)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(JObject)) return JObject.Parse(LOOSE_BODY);
        if (type == typeof(string)) return "text";
        if (type == typeof(bool)) return true;
        if (type == typeof(DateTime)) return "2001-02-03";
        if (type == typeof(Guid)) return Guid.Empty;
        if (type.IsPrimitive || type.IsEnum) return 1;
        if (type == typeof(byte[]) || depth > DEEPEST) return JValue.CreateNull();
        // The key "1" can be read as a text and as a number. Dictionaries and lists pass the depth
        // on unchanged; only stepping into an object's properties raises it.
        if (type.IsAssignableTo(typeof(IDictionary))) return new JObject { ["1"] = Fill(type.GetGenericArguments()[1], depth) };
        if (type.IsAssignableTo(typeof(IEnumerable)))
            return new JArray(Fill(type.GetElementType() ?? type.GetGenericArguments()[0], depth));

        return new JObject(type.GetProperties().Where(property => property.CanWrite)
            .Select(property => new JProperty(property.Name, Fill(property.PropertyType, depth + 1))));
    }

    /// <summary>
    /// Used where a handler takes a bare JObject, whose type tells nothing about its members. It
    /// has to be valid JSON, since Fill parses it, and a member added here is damaged by Spoil as
    /// well.
    /// </summary>
    private const string LOOSE_BODY = """
        {"id": 1, "userName": "text", "gender": 1, "allowDataCollection": true, "appleId": "text", "GoogleId": "text", "width": 1, "height": 1,
         "prompt": "text", "input": {"prompt": "text", "width": 1}, "text_prompts": [{"text": "text"}], "files": [{"resolution": 1}]}
        """;

    /// <summary>
    /// Matches a placeholder up to its closing brace, so a constraint inside it, as in {id:long},
    /// is replaced along with the name.
    /// </summary>
    [GeneratedRegex("{[^}]*}")]
    private static partial Regex Parameter();
}
