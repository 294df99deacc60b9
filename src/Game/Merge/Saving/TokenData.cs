using Newtonsoft.Json;
using ProtoBuf;

namespace Lumora.Merge;

/// <summary>One token, wherever it is: on a cell, in storage or in a popup.</summary>
[ProtoContract]
public sealed class TokenData
{
    [ProtoMember(1)] public TokenType Type;
    [ProtoMember(2)] public int Level;
    /// <summary>The column, counted from the left.</summary>
    [ProtoMember(3)] public int I;
    /// <summary>The row, counted from the top.</summary>
    [ProtoMember(4)] public int J;
    /// <summary>The token's states from the outside in, such as a box, the web in it, and the charges of the generator in the web.</summary>
    [ProtoMember(5)] public List<BaseTokenModifier> Modifiers = [];
    [ProtoMember(6)] public List<AppliedBoosterData> AppliedBoosters = [];
    [ProtoMember(7)] public string? DisplayName;

    /// <summary>The outermost state, which is the only one that the rules look at. Null for a plain token.</summary>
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

    /// <summary>Whether both are the same kind of token on the same cell, in whatever state. Lists and sets use identity instead.</summary>
    public bool Equals(TokenData? other) => other is not null && (Type, Level, I, J) == (other.Type, other.Level, other.I, other.J);

    public override string ToString() => $"Type: {Type} Level: {Level} Position: ({I}, {J})";

    [ProtoAfterDeserialization]
    private void DropUnknownStates()
    {
        if (Modifiers.RemoveAll(static m => m.GetType() == typeof(BaseTokenModifier)) > 0)
            Log.Warning($"[Board] Dropped an unknown state of the token {this}");
    }
}

/// <summary>A booster that has been applied to a token, until its charges are used up.</summary>
[ProtoContract]
public sealed class AppliedBoosterData
{
    [ProtoMember(1)] public TokenType Type;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public int ChargesLeft;
}
