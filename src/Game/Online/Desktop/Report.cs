using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Lumora.Online;

/// <summary>One report about the player's actions, as the publisher's SDK would send it. The time is in UTC.</summary>
public sealed record Report(DateTime Time, string Method, (string Name, object? Value)[] Arguments)
{
    public object? this[string name] => Array.Find(Arguments, argument => argument.Name == name).Value;

    /// <summary>Returns the report as one line of JSON, as it is written to the file.</summary>
    public string ToJson() => ToJsonObject().ToString(Formatting.None);

    /// <summary>
    /// Returns the report as JSON, beginning with time and method. Texts with JSON are written as JSON, and values that are empty, false or 0 are
    /// left out. That makes the lines a third shorter, so that the file covers a longer time.
    /// </summary>
    public JObject ToJsonObject()
    {
        var json = new JObject { ["time"] = $"{Time:yyyy-MM-ddTHH:mm:ssZ}", ["method"] = Method };
        foreach (var (name, value) in Arguments)
            json[name] = value is string text && text.StartsWith('{') ? Read(text) : new JValue(value);
        foreach (var member in json.Descendants().OfType<JProperty>().Where(IsNothing).ToList())
            member.Remove();
        return json;
    }

    private static JToken Read(string text)
    {
        try
        {
            return JsonConvert.DeserializeObject<JToken>(text, new JsonSerializerSettings { DateParseHandling = DateParseHandling.None }) ?? text;
        }
        catch (JsonException)
        {
            return text;
        }
    }

    private static bool IsNothing(JProperty member) => member.Value.Type switch
    {
        JTokenType.Null => true,
        JTokenType.String => (string)member.Value! == "",
        JTokenType.Boolean => !(bool)member.Value,
        JTokenType.Integer or JTokenType.Float => (double)member.Value == 0,
        _ => false,
    };
}
