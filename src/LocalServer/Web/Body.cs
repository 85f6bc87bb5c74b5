using Newtonsoft.Json;

namespace LocalServer.Web;

/// <summary>A JSON request body, read as the client's serializer wrote it, and refused where no client would write it so.</summary>
public readonly record struct Body<T>(T Value)
{
    public static implicit operator T(Body<T> body) => body.Value;

    public static async ValueTask<Body<T>> BindAsync(HttpContext context)
    {
        using var reader = new StreamReader(context.Request.Body);
        var text = await reader.ReadToEndAsync(context.RequestAborted);
        if (BodyRules.HasTooMany(text)) throw BodyRules.Unreadable();

        try
        {
            if (JsonConvert.DeserializeObject(text, typeof(T)) is T value && BodyRules.Allow(value)) return new Body<T>(value);
        }
        catch (Exception exception) when (BodyRules.IsAboutForm(exception))
        {
            // Refused below, like a missing body.
        }

        throw BodyRules.Unreadable();
    }
}
