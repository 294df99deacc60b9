namespace Lumora.Merge;

/// <summary>Pictures in a tooltip that explain a state of a token. Their key in the merge pool is the modifier's class, followed by "Flow".</summary>
public abstract class ModifierFlow : Component
{
    public abstract void Init(TokenData token);
}
