/// <summary>How anything on a screen comes and goes.</summary>
public interface IUiAnimation
{
    void Hide();
    void Show();
    Task DoShow(float delay);
    Task DoHide(float delay);
}
