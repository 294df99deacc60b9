namespace Lumora.Data;

/// <summary>One thing to choose in the shower game.</summary>
public sealed class MiniGameChoiceItemConfig
{
    public string Id = "";
    public int Price;
    public int Followers;
}
