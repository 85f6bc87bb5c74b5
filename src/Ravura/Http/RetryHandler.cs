/*
 * Passes a request to the inner handler up to three times, without a pause between attempts.
 * HttpTransport decides whether it may be repeated: by the method alone after a failed answer, by
 * method and exception when sending threw. Cancellation is not caught and ends the loop at once.
 */
using System.Net;
using Engine;

namespace Ravura.Http;

/// <summary>Tries a request again, so that the caller always gets an answer: the first good one, or the last failed one.</summary>
public sealed class RetryHandler(HttpMessageHandler innerHandler) : DelegatingHandler(innerHandler)
{
    private const int MaxRetries = 3;

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        for (var attempt = 1; ; attempt++)
        {
            if (attempt > 1) Log.Warning($"Retry request attempt. Request attempt {attempt}. ");

            HttpResponseMessage response;
            bool canRepeat;
            try
            {
                response = await base.SendAsync(request, cancellationToken);
                if (response.IsSuccessStatusCode) return response;

                // Reading buffers the body, so the caller can still read it if this answer is
                // returned.
                var body = await response.Content.ReadAsStringAsync(cancellationToken);
                Log.Warning($"Error response during request: {response.ReasonPhrase} {body}");
                canRepeat = HttpTransport.OnlyReads(request.Method);
            }
            catch (Exception e) when (e is not OperationCanceledException)
            {
                Log.Warning("Exception during request: " + e.Message);
                // The exception becomes a 400 answer, so callers see it as a status code and not
                // as a throw.
                response = new HttpResponseMessage(HttpStatusCode.BadRequest)
                {
                    Content = new StringContent($"{e.GetType().Name} : {e.Message}"),
                    RequestMessage = request,
                };
                canRepeat = HttpTransport.CanRepeat(request.Method, e);
            }

            if (attempt == MaxRetries || !canRepeat) return response;

            // Only an answer that is about to be replaced is disposed; a returned one belongs to
            // the caller.
            response.Dispose();
        }
    }
}
