/*
 * Guides the player through the outfit page with speeches by Zudo. Prepare attaches to static
 * events of the pages, OnPageOpenStart holds the cards back, and Advise runs once the page is
 * open: speeches, the cards, a gift of money if needed, then the request to tap a card. From there
 * the player's taps drive the step through OnPreviewed, and OnSkinEquipped ends it at whatever
 * point the talk has reached. The token of _choosing links the two sides, because cancelling it
 * breaks off the speech or animation that Advise is waiting for.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Localization;
using Lumora.Online;
using Lumora.Story;

namespace Lumora.Tutorials;

// This part of the class has the step about the first outfit: a choice between three cards, and enough money for one of them.
public abstract partial class FirstEpisodeTutorialRunner
{
    protected sealed class ChoiceSkinStep(FirstEpisodeTutorialRunner lesson) : TutorialStep(lesson.Id)
    {
        /// <summary>
        /// The number of coins in the effect, not the amount that the player receives.
        /// </summary>
        private const int Coins = 7;

        /// <summary>
        /// Null until the outfit page starts to open. Cards depends on it and must not be read
        /// earlier.
        /// </summary>
        private ChoiceSkinPage _page = null!;
        /// <summary>
        /// Null until the first preview, which is how OnPreviewed tells the first tap from later
        /// ones.
        /// </summary>
        private OptionElement? _selectedOptionElement;
        /// <summary>Cancelled when the player takes an outfit, which may happen while Zudo is still giving advice.</summary>
        private CancellationTokenSource _choosing = new();

        private IReadOnlyList<OptionElement> Cards => _page.Panel.OptionButtons;

        public override void Prepare()
        {
            OnStarted();
            // A story skips the choice of an outfit if it lacks a card.
            if (StoryManager.CurrentStory is not { } episode || !episode.Stages.Exists(static stage => stage is BaseChoiceSuitStage { HasChoice: true }))
            {
                // Completes before anything is attached, so there is nothing to give back.
                OnCompleted();
                return;
            }
            // Linked to WhileRunning, so the waits end both when an outfit is taken and when the
            // step is stopped.
            _choosing = CancellationTokenSource.CreateLinkedTokenSource(WhileRunning);
            BasePage.OpenStart += OnPageOpenStart;
            BasePage.OpenComplete += OnPageOpened;
            BasePage.CloseComplete += OnPageClosed;
            ChoiceSkinPage.ChoicesShowed += OnChoicesShowed;
            ChoiceSkinPage.SkinEquipped += OnSkinEquipped;
            WhileRunning.Register(GiveBack);
        }

        // The page sets itself up after this event.
        private void OnPageOpenStart(BasePage page)
        {
            if (page is not ChoiceSkinPage choice)
                return;
            _page = choice;
            // Keeps the page from showing its cards by itself, since Advise shows them after the
            // first speech. OnPageClosed and GiveBack allow it again.
            _page.CanShowChoices = false;
            TutorialHighLight.SetTutorialCameraLayer();
        }

        private void OnPageOpened(BasePage page)
        {
            if (page is ChoiceSkinPage)
                Advise().Forget();
        }

        private void OnPageClosed(BasePage page)
        {
            if (page is ChoiceSkinPage choice)
                choice.CanShowChoices = true;
        }

        private static void OnChoicesShowed() => Analytics.Step("pickoutfit_started");

        private async Task Advise()
        {
            await Tell(Texts.MessageBox.Tutorials.NolaYouCant, ChatEmotion.Normal, 1);
            // Not awaited, so that the mask moves while the cards appear.
            ShowPanel().Forget();
            SkinSelectDebug.Enable();
            await _page.ShowChoices().WaitAsync(_choosing.Token);
            await Tell(Texts.MessageBox.Tutorials.HereSomeCool, ChatEmotion.Normal, 2);
            // Speeches that do not apply are still reported, so the numbers 1 to 5 have no gap.
            // With free choices, 3, 4 and 5 are reported without a speech. With enough money, only
            // 4 and 5 are.
            if (ConstantsConfig.EnableFreeSkinChoices)
                Report(3);
            else
                await Tell(Texts.MessageBox.Tutorials.CoolStuffAlways, ChatEmotion.Normal, 3);
            if (ConstantsConfig.EnableFreeSkinChoices || PlayerDataManager.Bucks >= ConstantsConfig.FreeGemsFromZudoTutorial)
            {
                Report(4);
                Report(5);
            }
            else
            {
                await TopUp();
            }
            await LetTry();
        }

        private async Task TopUp()
        {
            var purse = MainTopBar.BucksBar;
            TutorialMask.MoveAround(() => purse.Collider!.Bounds).Forget();
            TutorialDataManager.CompleteTutorialStep(TutorialId.Bucks);
            await purse.DoShow(LayerHelper.Page, 0).WaitAsync(_choosing.Token);
            await Tell(Texts.MessageBox.Tutorials.WoahYoureBroke, ChatEmotion.Surprise, 4);
            // Fills the balance up to the configured amount and does not add the whole of it. If
            // that amount were 30 and the player had 12, 18 would be received. It is worked out
            // after the speech, from the balance at that time.
            var missing = ConstantsConfig.FreeGemsFromZudoTutorial - PlayerDataManager.Bucks;
            // The bar is not updated here, because the coin effect on the next line does that
            // visibly.
            PlayerDataManager.Receive(missing, Currency.Bucks, GamePlacement.MiniFreePlayTutorial_Epic_Tutorial, CurrencyBarUpdateType.None);
            purse.ApplyWithEffects(Vector3.Zero, LayerHelper.MessageBox, Coins, isRandomPosition: true).Forget();
            await Tell(Texts.MessageBox.Tutorials.IveGotYou, ChatEmotion.Happy, 5);
        }

        /// <summary>Asks the player to tap a card, which shows its outfit on Nola. The buttons that take an outfit are disabled until then.</summary>
        private async Task LetTry()
        {
            foreach (var card in Cards)
                card.Button?.DisableClick();
            await ShowPanel().WaitAsync(_choosing.Token);
            Ask(Texts.MessageBox.Tutorials.TapToTry, () =>
            {
                // Previews are listened to only once the speech has opened, or has been rejected
                // or dropped. Earlier taps on a card do not move the lesson on.
                foreach (var card in Cards)
                    card.PreviewClick += OnPreviewed;
                TutorialHighLight.Highlight(_page.Panel);
                TutorialHand.DoPointTo(Cards[0]).Forget();
            });
        }

        private void OnPreviewed(OptionElement card)
        {
            // Only the first preview replaces the speech, removes the mask and enables the
            // buttons. Each later one just moves the hand to the card tapped last.
            if (_selectedOptionElement == null)
            {
                Analytics.Step("pickoutfit_skin_preview_click");
                TutorialMask.Hide().Forget();
                AllowButtons();
                BaseMessageBox.CloseLast();
                Ask(Texts.MessageBox.Tutorials.PressGreenButton, () => TakeBackIfLate().Forget());
            }
            _selectedOptionElement = card;
            // Points at the card's button, or at the card itself if it has none.
            TutorialHand.DoPointTo((Component?)card.Button ?? card).Forget();
        }

        // A speech that is still opening cannot be closed. If the player has chosen meanwhile, it is closed as soon as it is open.
        private async Task TakeBackIfLate()
        {
            await Wait.Until(static () => BaseMessageBox.Top is not MentorMessageBox { ViewState: ViewState.Opening }, WhileRunning);
            if (_choosing.IsCancellationRequested && BaseMessageBox.Top is MentorMessageBox)
                BaseMessageBox.CloseLast();
        }

        private void OnSkinEquipped(SkinSetData set)
        {
            // Cancelled first, so that Advise cannot go on to another speech while the step is
            // being cleared away.
            _choosing.Cancel();
            SkinSelectDebug.Complete();
            Analytics.Step("pickoutfit_skin_selected");
            GiveBack();
            TutorialHand.DoHide().Forget();
            TutorialMask.Hide().Forget();
            BaseMessageBox.CloseLast();
            OnCompleted();
        }

        /// <summary>
        /// Runs when an outfit is taken and is also registered with WhileRunning, so it must stand
        /// being called twice. Removing absent handlers and setting the same values again changes
        /// nothing.
        /// </summary>
        private void GiveBack()
        {
            BasePage.OpenStart -= OnPageOpenStart;
            BasePage.OpenComplete -= OnPageOpened;
            ChoiceSkinPage.ChoicesShowed -= OnChoicesShowed;
            ChoiceSkinPage.SkinEquipped -= OnSkinEquipped;
            // The step may end before the page has ever opened, and then there are no cards to
            // release.
            if (_page == null)
                return;
            _page.CanShowChoices = true;
            AllowButtons();
            foreach (var card in Cards)
                card.PreviewClick -= OnPreviewed;
        }

        private void AllowButtons()
        {
            foreach (var card in Cards)
                if (card.Button != null)
                    card.Button.AllowClick();
        }

        // The margin makes the light as wide as the screen.
        private Task ShowPanel() => TutorialMask.ShowAround(_page.Panel.RecalculateBounds, margin: 1.2f);

        private static void Report(int message) => Analytics.Step($"zudo_msg_{message}_click");

        /// <summary>Shows a speech and waits until the player closes it by a tap anywhere.</summary>
        private Task Tell(string text, ChatEmotion emotion, int number)
        {
            // Turns the callbacks of the speech into a task. Closed, Rejected and Dropped all
            // finish it, so a speech that is never shown does not block Advise. Only Close reports
            // the click.
            var end = new TaskCompletionSource();
            Say(new()
            {
                Person = Person.Zudo,
                Emotion = emotion,
                Text = text,
                Position = new(0, -4.5f, 0),
                CloseOnClick = true,
                Opened = TutorialHighLight.HighlightMessageBox<MentorMessageBox>,
                Close = () => Report(number),
                Closed = End,
                Rejected = End,
                Dropped = End,
            });
            // Taking an outfit makes this wait throw, which ends Advise at the current speech.
            return end.Task.WaitAsync(_choosing.Token);

            void End()
            {
                TutorialHighLight.UnhighlightMessageBox<MentorMessageBox>();
                // TrySetResult accepts a second call, where SetResult would throw.
                end.TrySetResult();
            }
        }

        /// <summary>Shows a speech that stays until the player has done what it asks for.</summary>
        private void Ask(string text, Action? opened) => Say(new()
        {
            Person = Person.Zudo,
            Emotion = ChatEmotion.Happy,
            Text = text,
            Position = new(0, -4.5f, 0),
            Opened = opened,
            Rejected = opened,
            Dropped = opened,
        });
    }
}
