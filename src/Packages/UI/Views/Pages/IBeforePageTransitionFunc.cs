namespace Velmoran.UI;

/// <summary>Delays a page change before it starts, for example for an advertisement.</summary>
public interface IBeforePageTransitionFunc
{
    /// <param name="view">The page that will open, if any.</param>
    Task GetFunc(View? view);
}
