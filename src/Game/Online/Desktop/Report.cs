using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Lumora.Online;

/// <summary>One report as it reached the native layer.</summary>
public sealed record Report(DateTime Time, string Method, (string Name, object? Value)[] Arguments)
{
    public object? this[string name] => Array.Find(Arguments, argument => argument.Name == name).Value;

    public string ToJson()
    {
        var json = new JObject { ["time"] = Time, ["method"] = Method };
        foreach (var (name, value) in Arguments)
            json[name] = new JValue(value);
        return json.ToString(Formatting.None);
    }
}
