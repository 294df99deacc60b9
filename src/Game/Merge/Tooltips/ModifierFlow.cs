namespace Lumora.Merge;

/// <summary>
/// The base of pictures in a tooltip that explain a token's special state, such as being in a web. Their key in the merge pool is the name of that
/// state's class, followed by "Flow".
/// </summary>
public abstract class ModifierFlow : Component
{
    public abstract void Init(TokenData token);
}
