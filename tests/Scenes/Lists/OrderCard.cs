namespace Lumora.Scenes;

/// <summary>Leaves its list when it is served.</summary>
public sealed class OrderCard : ListElement<string>
{
    [Stored] private Image _icon = null!;
    [Stored] private BaseButton _serve = null!;

    protected override void OnWake() => _serve.Click += () => ListView!.Remove(ListView.Items.IndexOf(this));
    protected override void OnSetData(string data, bool asFloating) => _icon.Sprite = Resources.Load<Sprite>($"Icons/{data}");
}
