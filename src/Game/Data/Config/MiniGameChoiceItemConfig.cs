namespace Lumora.Data;

/// <summary>An item that can be chosen in the shower game.</summary>
public sealed class MiniGameChoiceItemConfig
{
    public string Id = "";
    public int Price;
    public int Followers;
}
