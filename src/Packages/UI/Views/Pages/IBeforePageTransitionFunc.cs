namespace Velmoran.UI;

/// <summary>Holds a page change up before it starts, such as for an advertisement.</summary>
public interface IBeforePageTransitionFunc
{
    /// <param name="view">The page to come, if any.</param>
    Task GetFunc(View? view);
}
