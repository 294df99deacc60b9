using System.Buffers.Text;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Lumora.Online;

/// <summary>The token of a login to the game server, and the data in it. Only the server can tell whether the token is genuine.</summary>
internal sealed class Session(string authToken, string userId, DateTime expiry)
{
    public string AuthToken => authToken;
    public string UserId => userId;
    public DateTime Expiry => expiry;

    /// <summary>Reads a token. Null when the text is not a token.</summary>
    public static Session? Parse(string? token)
    {
        if (token?.Split('.') is not [_, var payload, _] || !token.All(static c => char.IsAsciiLetterOrDigit(c) || c is '.' or '-' or '_'))
            return null;
        try
        {
            var claims = JObject.Parse(Encoding.UTF8.GetString(Base64Url.DecodeFromChars(payload)));
            return (claims["sub"], claims["exp"]) is (JValue { Value: string user }, JValue { Value: long end }) ? new(token, user, DateTime.UnixEpoch.AddSeconds(end)) : null;
        }
        catch (Exception e) when (e is FormatException or JsonException or ArgumentOutOfRangeException)
        {
            return null;
        }
    }
}
