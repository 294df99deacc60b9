namespace Lumora.Playthrough;

public abstract class KnownScreen<T> : KnownScreen where T : View
{
    public sealed override Type View => typeof(T);

    public sealed override Task Play(SensiblePlayer she, View view) => Play(she, (T)view);

    /// <summary>Unless there is something to do, she leaves by the back key.</summary>
    protected virtual Task Play(SensiblePlayer she, T view) => she.Leave(view);
}
