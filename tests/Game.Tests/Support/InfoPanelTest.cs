using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Tests;

/// <summary>A base for tests of the panel below the board.</summary>
public abstract class InfoPanelTest : BoardTest
{
    protected TokenInfoPanel Panel => Board.InfoPanel;

    /// <summary>The names of the places in the info panel that are in use, from left to right.</summary>
    protected string Offers => string.Join(' ', Panel.GetBelow<TokenInfoRansomFlow>(inactive: true)!.Object.Parent!.Children
        .Where(static place => place.Active && place.Name != "InfoPlace").OrderBy(static place => place.Transform.LocalPosition.X).Select(static place => place.Name));

    protected static int Bucks { get => PlayerDataManager.GetQuantity(Currency.Bucks); set => PlayerDataManager.Set(value, Currency.Bucks, CurrencyBarUpdateType.None); }
    protected static int Gems { get => PlayerDataManager.GetQuantity(Currency.Gems); set => PlayerDataManager.Set(value, Currency.Gems, CurrencyBarUpdateType.None); }

    protected void Select(int i, int j)
    {
        Tap(i, j);
        Pass(0.4);
    }

    protected void Press(string place) => Play(() => Player.Tap($"{place}/Button"));
    protected string? Words(string path) => Player.Find(path)?.Get<Text>()!.Value;

    /// <summary>Opens a board whose first token is a generator that has run empty and recharges in so many seconds.</summary>
    protected void OpenEmpty(string row, int secondsLeft = 60)
    {
        TrialBoard.Save(row);
        var state = (ParentTokenModifier)Saved.GetTokens()[0].Modifier!;
        (state.ChargesLeft, state.RechargeTime) = (0, Clock.UtcNow.AddSeconds(secondsLeft));
        OpenSaved();
    }
}
