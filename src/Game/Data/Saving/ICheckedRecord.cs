namespace Lumora.Data;

/// <summary>A record that can tell damage from play: it reads well, and yet no game could have saved it.</summary>
public interface ICheckedRecord
{
    bool IsPossible { get; }
}
