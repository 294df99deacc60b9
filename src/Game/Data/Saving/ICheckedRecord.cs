namespace Lumora.Data;

/// <summary>A record that can be checked for damage: it may be readable and still hold values that play never leads to.</summary>
public interface ICheckedRecord
{
    bool IsPossible { get; }
}
