namespace Lumora.House;

/// <summary>A page with three cards and one button that acts for the chosen one, at which lessons can point.</summary>
public interface IChoicePage
{
    BaseButton SelectButton { get; }
}
