/*
 * Opens the phone page for a prepared player and looks for the texts of three cards. ContactsTest
 * installs the trial content, plays ahead and sets 20 stars, all before the page opens.
 */
using Lumora.Data;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>The phone of a player who has every kind of card, and stars for Zudo's next part.</summary>
public sealed class ContactsScene : TestScene
{
    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(ContactsTest)).Add<ContactsTest>();

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<PhonePage>() && !BasePage.OpenInProgress, Game.Running);
        // The text holds no-break spaces, and ordinary ones would be different characters.
        await player.See("Part\u00A02\u00A0of\u00A03: ready?");
        await player.See("Got a minute to chat?");
        // The last card is looked for only after the list has been scrolled.
        await player.Scroll("Contacts", -3);
        await player.See("Reach level 12 first.");
    }
}

public sealed class ContactsTest : ShortStart
{
    protected override void Begin()
    {
        TrialPhone.Install();
        TrialPhone.PlayAhead();
        PlayerDataManager.Set(20, Currency.Stars, CurrencyBarUpdateType.ApplyInstantly);
        TransitionManager.OpenPage<PhonePage>();
    }
}
