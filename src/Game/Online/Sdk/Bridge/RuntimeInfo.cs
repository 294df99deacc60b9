using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Lumora.Online;

/// <summary>What the native layer knows of program and device.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed class RuntimeInfo
{
    public string Version = "", Idfa = "", Idfv = "", DeviceOs = "", DeviceModel = "", Language = "";
}
