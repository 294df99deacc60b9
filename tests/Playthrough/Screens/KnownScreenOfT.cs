namespace Lumora.Playthrough;

public abstract class KnownScreen<T> : KnownScreen where T : View
{
    public sealed override Type View => typeof(T);

    public sealed override Task Play(SensiblePlayer she, View view) => Play(she, (T)view);

    /// <summary>The player's next move. Unless a view has something to do, the player leaves it by the back key.</summary>
    protected virtual Task Play(SensiblePlayer she, T view) => she.Leave(view);
}
