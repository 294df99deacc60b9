/*
 * Writes a player's place, name and points into the three labels of a list row.
 */
namespace Lumora.Scenes;

public sealed record Leader(int Place, string Name, int Points);

public class LeaderRow : ListElement<Leader>
{
    [Stored] private Text _place = null!, _name = null!, _points = null!;

    protected override void OnSetData(Leader data, bool asFloating)
    {
        _place.Value = $"{data.Place}";
        _name.Value = data.Name;
        _points.Value = $"{data.Points}";
    }
}

/// <summary>
/// Adds no code, but as a type of its own it can have its own prefab in the Recycler's table.
/// </summary>
public sealed class MyLeaderRow : LeaderRow;
