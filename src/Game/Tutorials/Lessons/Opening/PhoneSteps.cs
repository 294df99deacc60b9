using Lumora.House;
using Lumora.Localization;
using Lumora.Shop;
using Lumora.Story;
using static Lumora.Tutorials.TutorialMask;

namespace Lumora.Tutorials;

/// <summary>A step in which Zudo calls the player from the main page to the phone.</summary>
public class OpenMainPageStep(TutorialId tutorialId, TutorialRunner.AnalyticsHelper? analytics = null) : TutorialStep(tutorialId)
{
    // The start of the game asks for the main page only when everything else is ready, so the step waits for that request.
    public override void Prepare()
    {
        TutorialHighLight.ResetCameraLayer();
        PageSkipOpenRule<MainPage>.Skip(asked => Open(asked).Forget());
    }

    private async Task Open(ViewParam? asked)
    {
        // A second tap on the way home would open the page without this step.
        using (new BlockerScope(LayerHelper.Popup, true))
            await HouseManager.Load().WaitAsync(WhileRunning);
        OnStarted();
        TutorialHighLight.SetTutorialCameraLayer();
        OfferManager.DisabledPopupOffersOnMainPage = true;
        WhileRunning.Register(AllowOffers);
        TutorialDataManager.CompleteTutorialStep(TutorialId.Chat);
        ChatMenuButton? copy = null;
        BasePage.Open<MainPage>(new MainPage.MainPageParams
        {
            PlayButtonLocked = true,
            MainTopBarSettings = new() { ShowSettingsButton = true },
            Opened = () =>
            {
                var page = BasePage.GetPage<MainPage>()!;
                page.PlayButton.StopPunch();
                copy = CopyOf(page.ChatButton);
                analytics?.Step("mainpage_showed");
                Speak(copy);
            },
            Close = static () => Hide().Forget(),
            Closed = () =>
            {
                AllowOffers();
                if (copy != null)
                    copy.Object.Destroy();
                BasePage.GetPage<MainPage>()?.ChatButton.Show();
            },
        }.InPlaceOf(asked));
    }

    private static void AllowOffers() => OfferManager.DisabledPopupOffersOnMainPage = false;

    // The page's own button would open the phone, which is left to the next step.
    private static ChatMenuButton CopyOf(ChatMenuButton button)
    {
        var copy = TutorialUtils.Duplicate<ChatMenuButton>(button);
        copy.SetLocked(false, withAnimation: false);
        copy.LocalPosition = button.LocalPosition;
        button.Hide();
        return copy;
    }

    private void Speak(BaseButton chat) => Say(new()
    {
        Person = Person.Zudo,
        Text = Texts.MessageBox.Tutorials.LetsChat,
        Position = new(0, 2, 0),
        Opened = () =>
        {
            // The light leaves out the bubble that announces new contacts.
            ShowAround(chat.Collider!.Bounds).Forget();
            TutorialHand.DoPointTo(chat).Forget();
            TutorialHighLight.SetTutorialButtonClick(chat, () =>
            {
                analytics?.Step("button_chat_clicked");
                BaseMessageBox.CloseLast();
                TutorialHand.DoHide().Forget();
                OnCompleted();
            });
        },
    });
}

/// <summary>A step that opens the phone in place of the next main page, or of the one that is open.</summary>
public sealed class OpenPhonePage(TutorialId tutorialId) : TutorialStep(tutorialId)
{
    public override void Prepare()
    {
        OnStarted();
        if (BasePage.IsOpened<MainPage>())
            Open();
        else
            PageSkipOpenRule<MainPage>.Skip(Open);
    }

    private void Open()
    {
        // The next step must begin first, because it waits for the phone to open.
        OnCompleted();
        BasePage.Open<PhonePage>();
    }
}

/// <summary>A step that waits until the phone is open, and then lets the player press only the button of one person.</summary>
public class HighlightGoButtonStep(TutorialId tutorialId, Person person, bool overrideEpisodeAction) : TutorialStep(tutorialId)
{
    private static readonly Vector2 RowSize = new(18, 9.6f);

    public override void Prepare()
    {
        BasePage.OpenComplete += OnPageOpened;
        WhileRunning.Register(() => BasePage.OpenComplete -= OnPageOpened);
    }

    /// <summary>Called when the person is not on the phone. Unless overridden, the step goes on waiting.</summary>
    protected virtual void OnRowMissing() { }

    /// <summary>Called when the player has pressed the person's button, right before the story begins.</summary>
    protected virtual void OnTapped() => OnCompleted();

    private void OnPageOpened(BasePage page)
    {
        if (page is not PhonePage phone)
            return;
        if (phone.FindViewByPerson(person) is not PhoneListItem row)
        {
            Log.Warning($"[Tutorial] {person} is not on the phone");
            TutorialHand.DoHide().Forget();
            OnRowMissing();
            return;
        }
        BasePage.OpenComplete -= OnPageOpened;
        PointAt(phone.ListView, row).Forget();
    }

    private async Task PointAt(PhoneListView list, PhoneListItem row)
    {
        OnStarted();
        TutorialHighLight.SetTutorialCameraLayer();
        list.CanScroll = false;
        if (!list.Bounds.Contains(row.Transform.Position))
            list.Show(list.Items.IndexOf(row.Adapter!), ListView.AnchorPosition.Center);
        var place = row.Position2D - new Vector2(0, 0.04f);
        await TutorialMask.Show(new(place, RowSize, withScale: true, MaskShape.Square), 0.15f, 1).WaitAsync(WhileRunning);
        if (overrideEpisodeAction)
            row.RunEpisodeActionOnce = static () => TransitionManager.OpenPage<MainPage>();
        TutorialHand.DoPointTo(row.ActionButton).Forget();
        TutorialHighLight.SetTutorialButtonClick(row.ActionButton, () =>
        {
            TutorialMask.Hide().Forget();
            TutorialHand.DoHide().Forget();
            TutorialHighLight.Unhighlight();
            TutorialHighLight.ResetCameraLayer();
            OnTapped();
        });
    }
}
