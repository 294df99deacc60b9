using Newtonsoft.Json;
using ProtoBuf;

namespace Lumora.Meta;

/// <summary>A <see cref="GameResource"/> in the form that saves hold.</summary>
[ProtoContract]
public sealed class ProtoGameResource : ICurrency
{
    [ProtoMember(1)] public int CurrencyAmount;
    [ProtoMember(2)] public Currency CurrencyType;

    public ProtoGameResource() { }
    public ProtoGameResource(GameResource resource) => (CurrencyAmount, CurrencyType) = (resource.Amount, resource.Currency);

    [JsonIgnore] public int Amount => CurrencyAmount;
    [JsonIgnore] public Currency Currency => CurrencyType;
}
