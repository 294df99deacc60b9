using System.Globalization;
using Newtonsoft.Json;
using ProtoBuf;

namespace Lumora.Tutorials;

/// <summary>What one lesson stores across restarts. Every change is saved.</summary>
[ProtoContract]
public sealed class TutorialCustomData
{
    [ProtoMember(1), JsonProperty] private Dictionary<string, string> _values = [];

    public bool HasKey(string key) => _values.ContainsKey(key);

    public int GetInt(string key, int defaultValue = 0) =>
        int.TryParse(_values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out var value) ? value : defaultValue;

    public void SetInt(string key, int value)
    {
        _values[key] = value.ToString(CultureInfo.InvariantCulture);
        TutorialDataManager.SaveCustomData();
    }

    public void AddKey(string key)
    {
        _values.Add(key, "");
        TutorialDataManager.SaveCustomData();
    }

    public void RemoveKey(string key)
    {
        _values.Remove(key);
        TutorialDataManager.SaveCustomData();
    }
}
