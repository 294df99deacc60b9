namespace Lumora;

/// <summary>A button of the <see cref="HomeColumn"/>.</summary>
public interface IHomeButton
{
    void Hide();
    Task DoShow();
    Task DoHide();
}
