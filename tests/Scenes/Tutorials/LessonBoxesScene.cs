/*
 * Opens five kinds of introduction box, each from its own button and with its own parameters. Play
 * goes through them one at a time: it waits until the box is fully open, dismisses it if it does
 * not leave by itself, and goes on only when no box is on top. A new box needs a button in Build
 * and an entry with the same label in Play.
 */
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The boxes with which lessons introduce things of the board, opened as their lessons do.</summary>
public sealed class LessonBoxesScene : TestScene
{
    protected override void Build()
    {
        PersonManager.Init();
        Show("Trials/Board/Wall", default);
        // The hand is drawn as in a lesson, while everything can be touched.
        TutorialHighLight.MessageBoxCamera!.ScreenCamera.CullingMask |= 1 << LayerHelper.Tutorial;

        AddButton("Chain", new(-4, 6, 0), static () => BaseMessageBox.Open<TutorialTokenInfoBox>(new TutorialTokenInfoBox.TutorialTokenInfoBoxParam
        {
            Text = "Another order done, and look what it brought!",
            Emotion = ChatEmotion.Happy,
            Position = new(0, -2, 0),
            TokenType = TokenType.CoffeeToGo,
            CloseOnClick = true,
        }));
        AddButton("Generator", new(4, 6, 0), static () => BaseMessageBox.Open<TutorialRareTokenInfoBox>(new TutorialRareTokenInfoBox.TutorialRareTokenInfoBoxParam
        {
            Person = Person.Dera,
            Position = new(0, -4, 0),
            TokenType = TokenType.BodyCare,
            TokenTypeB = TokenType.Accessories,
            ParentType = TokenType.Purse,
            ParentLevel = 5,
            CloseOnClick = true,
        }));
        AddButton("Toaster", new(-4, 3, 0), static () => BaseMessageBox.Open<TutorialAutoParentInfoBox>(new TutorialAutoParentInfoBox.TutorialAutoParentInfoBoxParam
        {
            Text = "This one fills the cells around it all by itself!",
            BottomText = "It needs no energy, only a little room.",
            TokenType = TokenType.Toast,
            ParentType = TokenType.Toaster,
            ParentLevel = 4,
            CloseOnClick = true,
            ShowBlur = true,
        }));
        AddButton("Storage", new(4, 3, 0), static () => BaseMessageBox.Open<TutorialMergeStorageInfoBox>(new TutorialMergeStorageInfoBox.TutorialMergeStorageInfoBoxParam
        {
            Person = Person.Dera,
            Text = "Drag things into storage to make room!",
            BottomText = "Tap the storage to take them out again.",
            TokenType = TokenType.BodyCare,
            CloseOnClick = true,
            ShowBlur = true,
        }));
        // This box takes the same parameter class as the toaster's, so a change to that class
        // touches both. Its words come from the game's own texts, while the toaster's are written
        // out here.
        AddButton("Cupboard", new(0, 0, 0), static () => BaseMessageBox.Open<TutorialTokenRecyclerInfoBox>(new TutorialAutoParentInfoBox.TutorialAutoParentInfoBoxParam
        {
            Person = Person.Dera,
            Text = Texts.MessageBox.TutorialTokenRecycler.Title,
            BottomText = Texts.MessageBox.TutorialTokenRecycler.Description,
            TokenType = TokenType.BodyCare,
            ParentType = TokenType.Recycler,
            ParentLevel = 1,
            CloseOnClick = true,
            ShowBlur = true,
        }));
    }

    public override async Task Play(Player player)
    {
        // The flag tells whether a box leaves without a tap. Only the cupboard's does, so Play
        // keeps its hands off it although CloseOnClick is set there, too.
        foreach (var (button, closesItself) in ((string, bool)[])[("Chain", false), ("Generator", false), ("Toaster", false), ("Storage", false), ("Cupboard", true)])
        {
            await player.Tap($"Do {button}");
            // Being on top is not enough: the pattern fails for null and also for a box that has
            // not reached the Opened state.
            await Wait.Until(static () => BaseMessageBox.Top is { ViewState: ViewState.Opened }, Game.Running);
            if (!closesItself)
            {
                // The window is tapped only after GoOn has come into view, which may take up to 15
                // seconds.
                await player.See("GoOn", seconds: 15);
                await player.Tap("Window");
            }
            // Keeps the next tap from meeting the old box. For the cupboard this wait is the whole
            // check that it closes by itself.
            await Wait.Until(static () => BaseMessageBox.Top == null, Game.Running);
        }
    }
}
