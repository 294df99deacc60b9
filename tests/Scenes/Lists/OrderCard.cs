namespace Lumora.Scenes;

/// <summary>A card that leaves its list when its button is tapped.</summary>
public sealed class OrderCard : ListElement<string>
{
    [Stored] private Image _icon = null!;
    [Stored] private BaseButton _serve = null!;

    protected override void OnWake() => _serve.Click += () => ListView!.Remove(ListView.Items.IndexOf(this));
    protected override void OnSetData(string data, bool asFloating) => _icon.Sprite = Resources.Load<Sprite>($"Icons/{data}");
}
