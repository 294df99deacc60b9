namespace Lumora.Merge;

/// <summary>Pictures in a tooltip that explain one state of a token. The merge pool lends them as the modifier's class and "Flow".</summary>
public abstract class ModifierFlow : Component
{
    public abstract void Init(TokenData token);
}
