namespace Lumora.Merge;

/// <summary>Pictures in a tooltip that explain one state of a token. Their key in the merge pool is the class of the modifier, followed by
/// "Flow".</summary>
public abstract class ModifierFlow : Component
{
    public abstract void Init(TokenData token);
}
