using Lumora.Merge;

namespace Lumora.Meta;

public sealed class MailPopup : Popup, IComingView
{
    public sealed record TokenReward(TokenType TokenType, int TokenLevel, int TokenAmount, string GameId = GameService.MainContainerId);
    public sealed record CurrencyReward(Currency Currency, int Amount, string GameId = GameService.MainContainerId);

    /// <summary>The texts are in the player's language.</summary>
    public sealed class Data : ViewParam
    {
        public string RibbonText { get; init; } = "";
        public string HeaderText { get; init; } = "";
        public string MessageText { get; init; } = "";
        public TokenReward[] TokenRewards { get; init; } = [];
        public CurrencyReward[] CurrencyRewards { get; init; } = [];
        /// <summary>To be called in the step that pays, so that the payment and the end of the debt are saved together.</summary>
        public Action? Claimed { get; init; }
    }
}
