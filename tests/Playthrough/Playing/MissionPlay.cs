using Lumora.Data;
using Lumora.House;

namespace Lumora.Playthrough;

/// <summary>Outside the default flow she follows her missions, each as soon as it can be started.</summary>
public static class MissionPlay
{
    private const int Style = 1;

    /// <summary>Without a board the next one is always free.</summary>
    public static bool IsDue => ConstantsConfig.IsMergelessFlow || (ConstantsConfig.IsLinearFlow && ItemNotificationManager.Missions.Amount > 0);

    /// <summary>The room page has brought its cards, whether in a lesson or not.</summary>
    public static bool IsChoosing => !ConstantsConfig.IsDefaultFlow && BasePage.TopPage is RoomPage { Panel.IsShowed: true } && !BasePage.OpenInProgress && BasePopup.IsStackEmpty && !SensiblePlayer.IsHeldUp;

    public static Task MoveAtHome(SensiblePlayer she, MainPage home) =>
        ConstantsConfig.IsMergelessFlow ? she.Follow(home.PlayButton) : MainScreen.FollowBadge(she, home, home.MissionsButton);

    /// <summary>She tries a card, and then takes it.</summary>
    public static Task Choose(SensiblePlayer she)
    {
        var panel = BasePage.GetPage<RoomPage>()!.Panel;
        var card = panel.OptionButtons[Style];
        return panel.SelectedItem == card
            ? she.Do(Deeds.Furnish, card.Name, 1.5, () => she.Tap(panel.SelectButton), static () => !IsChoosing)
            : she.Do(Deeds.Button, "a card", 1.5, () => she.Tap(card.PreviewButton), () => panel.SelectedItem == card);
    }
}
