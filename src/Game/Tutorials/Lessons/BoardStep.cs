using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A step of a lesson on the board. Unless a step names somebody else, Zudo speaks.</summary>
public abstract class BoardStep(TutorialId lesson, Func<GameController> board) : TutorialStep(lesson)
{
    /// <summary>The height of the title above a button of the info panel, in units of the world.</summary>
    private const float TitleHeight = 0.5f;

    protected BoardStep(BoardTutorialRunner lesson) : this(lesson.Id, () => lesson.Board) { }

    protected GameController Board => board();

    public sealed override void Prepare() => Play().Forget();

    /// <summary>What the step shows. The step is completed when the task ends.</summary>
    protected abstract Task Teach();

    /// <summary>Shows a speech and waits until the player closes it by a tap anywhere.</summary>
    protected Task Tell(string text, Vector3 place, Action? opened = null)
    {
        var isOver = false;
        Say(new()
        {
            Person = Person.Zudo,
            Text = text,
            Position = place,
            CloseOnClick = true,
            Opened = opened + TutorialHighLight.HighlightMessageBox<MentorMessageBox>,
            Closed = End,
            Rejected = End,
            Dropped = End,
        });
        return Wait.Until(() => isOver, WhileRunning);

        void End()
        {
            TutorialHighLight.UnhighlightMessageBox<MentorMessageBox>();
            isOver = true;
        }
    }

    /// <summary>Shows a speech, which stays until <see cref="StopPointing"/>. The task ends when it has opened.</summary>
    protected Task Speak(string text, Vector3 place, Person person = Person.Zudo)
    {
        var isHeard = false;
        Say(new() { Person = person, Text = text, Position = place, Opened = GoOn, Rejected = GoOn, Dropped = GoOn });
        return Wait.Until(() => isHeard, WhileRunning);
        void GoOn() => isHeard = true;
    }

    /// <summary>Waits until the player taps a token, which selects it. The dark mask stays for the next step. False if the token has gone.</summary>
    protected async Task<bool> AskForTap(TokenWrapper holder, string text)
    {
        var (data, isTapped) = (holder.TokenData, false);
        HoldInPlace(holder);
        await Board.Grid.ShowRow(holder.J).WaitAsync(WhileRunning);
        await Speak(text, MentorPlace.Above(holder, isTapped: true));
        if (!IsThere())
        {
            BaseMessageBox.CloseLast();
            return false;
        }

        TutorialMask.Show(new(holder.Position2D, Vector2.Zero, withScale: true, TutorialMask.MaskShape.Square), 0.15f, Board.Grid.Transform.WorldScale.X).Forget();
        TutorialHand.DoPointTo(holder).Forget();
        TutorialHighLight.Highlight(holder);
        holder.DragElement.Click += OnTapped;
        using (WhileRunning.Register(StopListening))
            await Wait.Until(() => isTapped || !IsThere(), WhileRunning);
        StopListening();
        StopPointing();
        if (IsThere())
            return true;
        TutorialMask.Hide().Forget();
        return false;

        bool IsThere() => holder.HasToken && holder.TokenData == data;
        void StopListening() => holder.DragElement.Click -= OnTapped;

        void OnTapped()
        {
            isTapped = true;
            TutorialHighLight.Unhighlight(holder);
        }
    }

    /// <summary>Blocks input while something shows or moves by itself, for <paramref name="atMost"/> seconds at most.</summary>
    protected async Task Watch(Func<bool> isOver, double atMost)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        var latest = Clock.Time + atMost;
        await Wait.Until(() => isOver() || Clock.Time > latest, WhileRunning);
    }

    /// <summary>Records gems as known to the player, and shows their counter from now on.</summary>
    protected static void IntroduceGems()
    {
        TutorialDataManager.CompleteTutorialStep(TutorialId.Gems);
        MainTopBar.GemsBar.ApplyInstantly();
        MainTopBar.GemsBar.DoShow().Forget();
    }

    /// <summary>Offers the action of the info panel's button for nothing. A free copy of the button takes the press.</summary>
    /// <param name="isWanted">Whether the offer still makes sense. It ends as soon as this returns false.</param>
    /// <returns>Whether the player has pressed the button.</returns>
    protected async Task<bool> OfferForFree(TokenWrapper holder, string text, Func<bool>? isWanted = null)
    {
        var (button, isPressed) = (Board.InfoPanel.Button, false);
        // The copy comes before the speech, which would otherwise offer something for nothing beside a price.
        var copy = TutorialUtils.Duplicate(button);
        copy.Object.SetLayer(button.Object.Layer, withChildren: true);
        copy.Set(new() { ButtonText = Texts.Common.Free, ClickCallback = () => isPressed = true });
        button.Hide();
        try
        {
            await Speak(text, MentorPlace.Above(holder));
            if (isWanted?.Invoke() != false)
            {
                await ShowButton(copy);
                copy.Transform.Change();
                PointAt(copy, StopPointing);
                await Wait.Until(() => isPressed || isWanted?.Invoke() == false, WhileRunning);
            }
        }
        finally
        {
            if (copy != null)
                copy.Object.Destroy();
            if (button != null)
                button.Show();
        }
        if (isPressed)
            Sounds.Merge.m_buy_crystal.PlaySound();
        else
            StopPointing();
        TutorialMask.Hide().Forget();
        return isPressed;
    }

    /// <summary>
    /// Moves the mask's hole to a button of the info panel and its title. Until the task ends, taps on what was lit before do nothing.
    /// </summary>
    protected Task ShowButton(BaseButton button)
    {
        button.RecalculateBounds();
        var (bounds, title) = (button.Bounds, TitleHeight * button.Transform.WorldScale.Y);
        return TutorialMask.MoveAround(new Bounds(bounds.Center + new Vector3(0, title / 2, 0), bounds.Size + new Vector3(0, title, 0))).WaitAsync(WhileRunning);
    }

    /// <summary>Lets the player press a button of the info panel once. The hand stands low, so that the button's texts can be read.</summary>
    protected static void PointAt(BaseButton button, Action pressed)
    {
        TutorialHand.DoPointTo(button, new(0, -0.3f), 20).Forget();
        TutorialHighLight.SetTutorialButtonClick(button, pressed);
    }

    protected static void StopPointing()
    {
        TutorialHand.DoHide().Forget();
        TutorialHighLight.Unhighlight();
        BaseMessageBox.CloseLast();
    }

    /// <summary>Keeps the player from dragging a token away from under the hand until the lesson ends.</summary>
    protected void HoldInPlace(TokenWrapper holder)
    {
        var data = holder.TokenData;
        holder.DragElement.CanDrag = false;
        WhileRunning.Register(() =>
        {
            if (holder.HasToken && holder.TokenData == data)
                holder.DragElement.CanDrag = holder.Token.CanDrag;
        });
    }

    private async Task Play()
    {
        OnStarted();
        await Teach();
        OnCompleted();
    }
}
