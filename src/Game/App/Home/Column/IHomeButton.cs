namespace Lumora;

/// <summary>A button of a <see cref="HomePanel"/>.</summary>
public interface IHomeButton
{
    void Hide();
    Task DoShow();
    Task DoHide();
}
