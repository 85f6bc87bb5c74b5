using System.Text;
using Newtonsoft.Json;
using Ravura.Http;

namespace Ravura.Authorization;

/// <summary>Writes the fields of a login into a request.</summary>
public interface IRequestContentComposer
{
    void ComposeRequestContent(HttpRequest request);
}

public sealed class MultipartRequestContentComposer(ICredentials credentials) : IRequestContentComposer
{
    private readonly ICredentials _credentials = credentials ?? throw new ArgumentException("Credentials cannot be null");

    public void ComposeRequestContent(HttpRequest request) => request.SetBody(() =>
    {
        var form = new MultipartFormDataContent();
        foreach (var (name, value) in _credentials.GetLoginCredentials()) form.Add(new StringContent(value ?? "", Encoding.UTF8), name);
        return form;
    });
}

public sealed class JsonRequestContentComposer(ICredentials credentials) : IRequestContentComposer
{
    private readonly ICredentials _credentials = credentials ?? throw new ArgumentException("Credentials cannot be null");

    public void ComposeRequestContent(HttpRequest request) =>
        request.AddJsonContent(JsonConvert.SerializeObject(_credentials.GetLoginCredentials()));
}
