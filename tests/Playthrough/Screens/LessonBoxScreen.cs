/*
 * The generic base class opens a lesson's box, pictures it and lets the player tap it away, while
 * each class below it supplies only the box type, its parameters and the wait before the picture.
 * Show and Play are sealed, so a change to either reaches all these lessons.
 */
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Playthrough;

/// <summary>A box in which a lesson introduces things of the board, in that lesson's own words. Some play a scene first.</summary>
/// <param name="rest">The time after which its picture shows most, in seconds.</param>
public abstract class LessonBoxScreen<T>(double rest) : KnownScreen<T> where T : BaseMessageBox
{
    /// <summary>
    /// Each class builds a new object whenever this is read, so no box shares its parameters with
    /// an earlier one.
    /// </summary>
    protected abstract ViewParam Param { get; }

    public sealed override async Task Show(Tour tour)
    {
        BaseMessageBox.Open<T>(Param);
        await tour.Picture<T>(rest: rest);
        // The box is closed by the player's own moves, which run through Play below, so Show
        // returns only when no message box is left.
        await tour.She.PlayUntil(static () => BaseMessageBox.Top == null);
    }

    /// <summary>
    /// While a scene holds the player up, the move is only to wait, until the scene ends or another
    /// view comes to the front. After that a tap in the middle of the screen, such as (540, 960) on
    /// 1080 by 1920, must bring the box away from the front.
    /// </summary>
    protected sealed override Task Play(SensiblePlayer she, T view) => SensiblePlayer.IsHeldUp
        ? SensiblePlayer.Await("The scene does not end", () => !SensiblePlayer.IsHeldUp || SensiblePlayer.Facing != view)
        : she.Do(Deeds.Button, "go on", 1, () => she.Hand.Tap(new Vector2(Screen.Width / 2f, Screen.Height / 2f)), () => SensiblePlayer.Facing != view);
}

public sealed class ChainBoxScreen() : LessonBoxScreen<TutorialTokenInfoBox>(1.2)
{
    protected override ViewParam Param => new TutorialTokenInfoBox.TutorialTokenInfoBoxParam
    { Text = Texts.MessageBox.TutorialToken.AnotherTaskComplete, Position = new(0, -2, 0), TokenType = TokenType.CoffeeToGo, CloseOnClick = true };
}

/// <summary>
/// Shows two kinds of token that share one parent, so it needs a second token type besides the
/// parent and its level. Its text is looked up by key.
/// </summary>
public sealed class TwoChainsScreen() : LessonBoxScreen<TutorialRareTokenInfoBox>(1.2)
{
    protected override ViewParam Param => new TutorialRareTokenInfoBox.TutorialRareTokenInfoBoxParam
    {
        Person = Person.Dera,
        Text = TextLocalization.GetTranslations("MessageBox/TutorialToken/TwoKinds"),
        Position = new(0, -4, 0),
        CloseOnClick = true,
        TokenType = TokenType.BodyCare,
        TokenTypeB = TokenType.Accessories,
        ParentType = TokenType.Purse,
        ParentLevel = 5,
    };
}

/// <summary>
/// Waits five seconds before the picture, far longer than the other lessons here.
/// </summary>
public sealed class AutoParentScreen() : LessonBoxScreen<TutorialAutoParentInfoBox>(5)
{
    protected override ViewParam Param => new TutorialAutoParentInfoBox.TutorialAutoParentInfoBoxParam
    {
        Text = Texts.MessageBox.TutorialAutoParent.ThisItemFields,
        BottomText = Texts.MessageBox.TutorialAutoParent.WithNo,
        CloseOnClick = true,
        ShowBlur = true,
        TokenType = TokenType.Toast,
        ParentType = TokenType.Toaster,
        ParentLevel = 4,
    };
}

public sealed class StorageLessonScreen() : LessonBoxScreen<TutorialMergeStorageInfoBox>(1.4)
{
    protected override ViewParam Param => new TutorialMergeStorageInfoBox.TutorialMergeStorageInfoBoxParam
    {
        Person = Person.Dera,
        Text = Texts.MessageBox.TutorialStorage.YouCanStore,
        BottomText = Texts.MessageBox.TutorialStorage.YouCanTake,
        TokenType = TokenType.BodyCare,
        CloseOnClick = true,
        ShowBlur = true,
    };
}

/// <summary>
/// Takes the same parameter type as the auto-parent lesson, so a change to that type touches both
/// boxes.
/// </summary>
public sealed class RecyclerLessonScreen() : LessonBoxScreen<TutorialTokenRecyclerInfoBox>(1.2)
{
    protected override ViewParam Param => new TutorialAutoParentInfoBox.TutorialAutoParentInfoBoxParam
    {
        Person = Person.Dera,
        Text = Texts.MessageBox.TutorialTokenRecycler.Title,
        BottomText = Texts.MessageBox.TutorialTokenRecycler.Description,
        TokenType = TokenType.BodyCare,
        ShowBlur = true,
    };
}
