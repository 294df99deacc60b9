using Newtonsoft.Json;
using ProtoBuf;

namespace Lumora.Merge;

/// <summary>One token, wherever it is: on a cell, in storage or in a popup.</summary>
[ProtoContract]
public sealed class TokenData
{
    [ProtoMember(1)] public TokenType Type;
    [ProtoMember(2)] public int Level;
    /// <summary>The column of the token's cell, counted from the left.</summary>
    [ProtoMember(3)] public int I;
    /// <summary>The row of the token's cell, counted from the top.</summary>
    [ProtoMember(4)] public int J;
    /// <summary>
    /// The token's saved states from the outside in, such as a box, the web in that box, and the charges of the generator in that web.
    /// </summary>
    [ProtoMember(5)] public List<BaseTokenModifier> Modifiers = [];
    [ProtoMember(6)] public List<AppliedBoosterData> AppliedBoosters = [];
    [ProtoMember(7)] public string? DisplayName;

    /// <summary>The outermost of the token's saved states, which is the only one that the rules look at. Null for a plain token.</summary>
    [JsonIgnore] public BaseTokenModifier? Modifier => Modifiers.Count > 0 ? Modifiers[0] : null;

    public void PushModifier(BaseTokenModifier modifier) => Modifiers.Insert(0, modifier);

    public void PopModifier()
    {
        if (Modifiers.Count > 0)
            Modifiers.RemoveAt(0);
    }

    public void ReplaceModifier(BaseTokenModifier modifier, BaseTokenModifier newModifier)
    {
        if (Modifiers.IndexOf(modifier) is >= 0 and var index)
            Modifiers[index] = newModifier;
    }

    /// <summary>
    /// Whether both records have the same chain, level and cell, whatever their states. Lists and sets compare the records by identity instead.
    /// </summary>
    public bool Equals(TokenData? other) => other is not null && (Type, Level, I, J) == (other.Type, other.Level, other.I, other.J);

    public override string ToString() => $"Type: {Type} Level: {Level} Position: ({I}, {J})";

    [ProtoAfterDeserialization]
    private void DropUnknownStates()
    {
        if (Modifiers.RemoveAll(static m => m.GetType() == typeof(BaseTokenModifier)) > 0)
            Log.Warning($"[Board] Dropped an unknown state of the token {this}");
    }
}

/// <summary>A booster that works on a token until the booster's charges are used up.</summary>
[ProtoContract]
public sealed class AppliedBoosterData
{
    [ProtoMember(1)] public TokenType Type;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public int ChargesLeft;
}
