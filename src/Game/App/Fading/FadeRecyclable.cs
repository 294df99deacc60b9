namespace Lumora;

/// <summary>A plain overlay that covers the screen and blocks all touches behind it.</summary>
public class FadeRecyclable : Element, IRecyclable
{
    [Stored] private protected Image _image = null!;

    public Task In(float duration) => In(1, duration, _image.Color);
    public Task In(float duration, Color32 color) => In(1, duration, color);
    public Task In(float value, float duration) => In(value, duration, _image.Color);

    /// <summary>Fades the overlay in. The task also completes if the overlay is given back to the recycler meanwhile.</summary>
    public Task In(float value, float duration, Color32 color)
    {
        if (MainTopBar.Instance != null)
            MainTopBar.Instance.DoHide().Forget();
        return DOIn(value, duration, color).Ended(Alive).DoneWith(Alive);
    }

    public virtual void Out() => _image.SetAlpha(0);
    public Task Out(float duration) => Out(0, duration);
    public Task Out(float value, float duration) => DOOut(value, duration).Ended(Alive).DoneWith(Alive);

    /// <summary>Starts the fade-in up to <paramref name="value"/>. The alpha of <paramref name="color"/> is ignored.</summary>
    public virtual Tween DOIn(float value, float duration, Color32 color)
    {
        Switch(true);
        _image.Color = color with { A = 0 };
        return new Sequence().Join(_image.DOFade(value, duration)).EndWith(this);
    }

    public virtual Tween DOOut(float value, float duration) =>
        new Sequence().Join(_image.DOFade(value, duration)).EndWith(this).OnCompleted(() => Switch(false));

    public virtual void ShowProgress(bool value) { }

    private void Switch(bool on)
    {
        BoxCollider!.Enabled = on;
        _image.MeshRenderer.Enabled = on;
    }
}
