namespace Kel.LocalServer;

/// <summary>The first lines of a request, as far as we look at them.</summary>
/// <param name="Url">By the host that the client named.</param>
/// <param name="StaysOpen">Whether another request may follow on the connection.</param>
internal sealed record WebRequestHead(string Method, Uri Url, bool StaysOpen)
{
    /// <summary>Null when it isn't HTTP, or asks for no usable address.</summary>
    /// <param name="ownHost">Stands in for a host that isn't named.</param>
    public static WebRequestHead? Parse(string text, string ownHost)
    {
        string[] lines = text.Split("\r\n");
        if (lines[0].Split(' ') is not [{ Length: > 0 } method, var target, "HTTP/1.1" or "HTTP/1.0"]) return null;

        string host = ownHost;
        bool staysOpen = lines[0].EndsWith('1');
        foreach (string line in lines.AsSpan(1))
        {
            int colon = line.IndexOf(':');
            if (colon < 1) return null;

            string value = line[(colon + 1)..].Trim();
            switch (line[..colon].ToLowerInvariant())
            {
                case "host" when value != "":
                    host = value;
                    break;
                case "connection" when value.Equals("close", StringComparison.OrdinalIgnoreCase):
                // We read no body, so the next request couldn't be told from it.
                case "content-length" when value != "0":
                case "transfer-encoding":
                    staysOpen = false;
                    break;
            }
        }

        // What a proxy passes on may begin with the whole address.
        string address = target.StartsWith('/') ? $"http://{host}{target}" : target;
        bool isUsable = Uri.TryCreate(address, UriKind.Absolute, out Uri? url) && url.Scheme == Uri.UriSchemeHttp
            && url.UserInfo == "";
        return isUsable ? new WebRequestHead(method, url!, staysOpen) : null;
    }
}
