namespace Lumora.Events;

/// <summary>
/// The flower of a level on the trophy road, with the piece of road that leads there. It is open for completed levels and a bud for those to come. On
/// the current level, the petals open one after the other with the player's progress.
/// </summary>
public sealed class TrophyRoadFlower : Component
{
    [Stored] private Image _way = null!, _flower = null!;
    [Stored] private Sprite _wayPaved = null!, _wayEnd = null!, _wayAhead = null!;
    /// <summary>The flowers in their colours, which the levels use in turn.</summary>
    [Stored] private Sprite[] _flowers = [], _buds = [];
    /// <summary>The flower of the current level, with its single petals.</summary>
    [Stored] private SceneObject _opening = null!;
    [Stored] private SceneObject[] _petals = [];
    [Stored] private Text _number = null!;
    [Stored] private float _budNumberY;

    public void Show(int level)
    {
        var current = MergeCatchEventManager.GetTrophyRoadLevel(MergeCatchEventManager.CollectedButterflies, out var progress);
        _way.Sprite = level < current ? _wayPaved : level == current ? _wayEnd : _wayAhead;
        _flower.Sprite = (level < current ? _flowers : _buds)[level % _flowers.Length];
        _flower.Object.SetActive(level != current);
        _opening.SetActive(level == current);
        _number.Value = $"{level + 1}";
        _number.Transform.SetLocalPositionY(level > current ? _budNumberY : 0);
        if (level != current)
            return;
        var open = progress * _petals.Length / MergeCatchEventManager.CurrentConfig!.GetTrophyRoadLevelConfig(level)!.CurrencyThreshold;
        for (var i = 0; i < _petals.Length; i++)
            _petals[i].SetActive(i < open);
    }
}
