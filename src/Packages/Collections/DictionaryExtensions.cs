/*
 * Writes string-keyed parameters as JSON text and adds further pairs to them.
 */
using Newtonsoft.Json;

namespace Velmoran;

public static class DictionaryExtensions
{
    public static string ToJson(this IDictionary<string, object> target) => JsonConvert.SerializeObject(target);

    /// <summary>Returns the parameters in the form that analytics takes.</summary>
    public static string ToAnalyticsString(this IDictionary<string, object> target) => target.ToJson();

    /// <summary>
    /// Adds the pairs in turn, and a null array adds nothing. A key already present makes Add
    /// throw, with the earlier pairs left in.
    /// </summary>
    public static void AddRange(this IDictionary<string, object> dict, params (string Key, object Value)[]? additionalParams)
    {
        foreach (var (key, value) in additionalParams ?? [])
            dict.Add(key, value);
    }
}
