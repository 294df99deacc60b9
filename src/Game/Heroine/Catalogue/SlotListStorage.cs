namespace Lumora.Heroine;

/// <summary>The slots of Nola's skeleton that take one colour together.</summary>
public sealed class SlotListStorage : SettingsAsset
{
    [Stored] private SlotListData _body = new();
    [Stored] private SlotListData _cheeks = new();
    [Stored] private SlotListData _eyebrows = new();
    [Stored] private SlotListData _eyes = new();
    [Stored] private SlotListData _hands = new();
    [Stored] private SlotListData _head = new();
    [Stored] private SlotListData _lips = new();
    [Stored] private SlotListData _hair = new();

    public SlotListData Body => _body;
    public SlotListData Cheeks => _cheeks;
    public SlotListData Eyebrows => _eyebrows;
    public SlotListData Eyes => _eyes;
    public SlotListData Hands => _hands;
    public SlotListData Head => _head;
    public SlotListData Lips => _lips;
    /// <summary>The slots of bare skin that hairstyles bring along, such as the ears. The hair itself is not among them.</summary>
    public SlotListData Hair => _hair;
}

public sealed class SlotListData
{
    [Stored] private List<string> _slots = [];

    public IReadOnlyList<string> Slots => _slots;
}
