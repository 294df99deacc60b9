namespace Velmoran.UI;

/// <summary>Marks a view that can be asked for but has no screen yet. It is never loaded, and requests for it are rejected.</summary>
public interface IComingView
{
    internal const string Refusal = "it has no screen yet.";

    internal static bool Marks(Type type) => typeof(IComingView).IsAssignableFrom(type);
}
