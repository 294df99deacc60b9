using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

internal static class JsonText
{
    private static readonly JsonLoadSettings Settings = new()
    {
        CommentHandling = CommentHandling.Ignore,
        DuplicatePropertyNameHandling = DuplicatePropertyNameHandling.Error,
        LineInfoHandling = LineInfoHandling.Load,
    };

    /// <param name="text">A JSON object. Comments are allowed, a member named twice is not.</param>
    /// <param name="source">The name of the text in errors.</param>
    public static JObject Parse(string text, string source)
    {
        // Texts that look like dates stay texts: the field's type decides.
        using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
        try
        {
            var json = JObject.Load(reader, Settings);
            while (reader.Read())
                if (reader.TokenType != JsonToken.Comment)
                    throw new ContentException(source, reader.LineNumber, "There is more after the end");
            return json;
        }
        catch (JsonException e)
        {
            throw new ContentException(source, reader.LineNumber, e.Message, e);
        }
    }
}
