using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Lumora.Online;

/// <summary>One report as it reached the native layer. The time is UTC.</summary>
public sealed record Report(DateTime Time, string Method, (string Name, object? Value)[] Arguments)
{
    public object? this[string name] => Array.Find(Arguments, argument => argument.Name == name).Value;

    /// <summary>Its line in the file.</summary>
    public string ToJson() => ToJsonObject().ToString(Formatting.None);

    /// <summary>
    /// Time and method come first. JSON among the arguments is written as such, and what is empty, false or 0 left out anywhere: so the
    /// lines are shorter by a third, and the file reaches further back.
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
