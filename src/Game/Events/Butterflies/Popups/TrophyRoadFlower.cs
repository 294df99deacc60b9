namespace Lumora.Events;

/// <summary>
/// The flower that stands for one level of the butterfly event, with the piece of road that leads to it. It is open if the level is completed, and a
/// bud if the level is still to come. At the current level, its petals open one by one as the player catches butterflies.
/// </summary>
public sealed class TrophyRoadFlower : Component
{
    [Stored] private Image _way = null!, _flower = null!;
    [Stored] private Sprite _wayPaved = null!, _wayEnd = null!, _wayAhead = null!;
    /// <summary>The pictures of open flowers in several colours, which the levels use in turn.</summary>
    [Stored] private Sprite[] _flowers = [];
    /// <summary>The pictures of buds in the same colours as <see cref="_flowers"/>.</summary>
    [Stored] private Sprite[] _buds = [];
    /// <summary>The flower of the current level, whose petals are shown one by one.</summary>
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
