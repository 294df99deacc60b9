/*
 * Takes pictures of the game for a person to look at. With "club" as its first argument it starts
 * the club scene and plays the listed situations, each opening its popup and saving pictures into
 * a folder. Otherwise it copies the listed resources one at a time in front of the cameras and
 * pictures each. Both ways run a DesktopHost with a temporary data folder, which is deleted at the
 * end.
 */
using System.Numerics;
using Engine;
using Engine.Desktop;
using Lumora;
using Lumora.Data;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Shop;
using Trying;
using Velmoran.UI;

var data = Directory.CreateTempSubdirectory("clublook");
if (args[0] == "club")
{
    // club FOLDER SIZE what,what
    using var scene = TestScene.Find("Club")!;
    var o = scene.Options with { ContentFolders = [.. scene.Options.ContentFolders, TrialContent.WorkingCopy] };
    using var host = new DesktopHost(o, StartOptions.Parse("--size", args[2], "--data", data.FullName));
    var player = new Player();
    // Saves into the folder from the second argument and prints the name, so the console shows how
    // far the run has come.
    async Task Shot(string name) { await Player.TakePicture($"{args[1]}/{name}.png"); Console.WriteLine(name); }
    host.Game.Play(async () =>
    {
        // Nothing may be opened before the empty page is there and no other page is on its way.
        await Wait.Until(static () => BasePage.IsOpened<EmptyPage>() && !BasePage.OpenInProgress, Game.Running);
        await Wait.Seconds(1, Game.Running);
        foreach (var what in args[3].Split(','))
        {
            Console.WriteLine("-- " + what);
            try
            {
                // A word without a case opens nothing and goes straight on to the closing below.
                switch (what)
                {
                    case "start":
                        TrialClub.Start();
                        BasePopup.Open<SeasonStartPopup>();
                        await TrialClub.Opened<SeasonStartPopup>();
                        await Wait.Seconds(2.5, Game.Running);
                        await Shot("start");
                        break;
                    case "club":
                        TrialClub.Start(780);
                        TrialClub.TakeBelow(6);
                        BasePopup.Open<BattlePassPopup>();
                        // Taken before Opened is awaited, so this picture catches the popup while
                        // it is still opening.
                        await Wait.Seconds(0.8, Game.Running);
                        await Shot("club-0");
                        await TrialClub.Opened<BattlePassPopup>();
                        await Wait.Seconds(2.5, Game.Running);
                        await Shot("club");
                        break;
                    case "fly":
                        TrialClub.Start(780);
                        TrialClub.TakeBelow(6);
                        BasePopup.Open<BattlePassPopup>();
                        var p = await TrialClub.Opened<BattlePassPopup>();
                        await Wait.Seconds(1, Game.Running);
                        BattlePassDataManager.AdjustProgress(300);
                        // Not awaited, because the pictures have to be taken while the particles
                        // fly: one every 0.3 seconds, nine in all.
                        p.PlayParticlesFx(new(0, 6, 0), 300).Forget();
                        for (var i = 0; i < 9; i++) { await Wait.Seconds(0.3, Game.Running); await Shot($"fly-{i}"); }
                        await Wait.Seconds(1, Game.Running);
                        await Shot("fly-end");
                        // The index counts from zero, so this is the eighth level shown.
                        var slot = p.LevelViews.ElementAt(7).FreeRewardSlot;
                        await player.Tap(Player.PlaceOf(slot.CollectButton.Object));
                        for (var i = 0; i < 5; i++) { await Wait.Seconds(0.3, Game.Running); await Shot($"take-{i}"); }
                        await Wait.Seconds(1.5, Game.Running);
                        await Shot("take-end");
                        break;
                    case "ticket":
                        TrialClub.Start(780);
                        BaseMessageBox.Open<BattlePassPurchaseMessageBox>(new PurchaseViewParam());
                        await Wait.Seconds(3, Game.Running);
                        await Shot("ticket");
                        // The message box is closed here, before the common closing of popups
                        // after the switch.
                        BaseMessageBox.CloseLast();
                        await Wait.Seconds(1, Game.Running);
                        break;
                    case "gold":
                        TrialClub.Start(780);
                        // The ticket is bought before the popup opens, so the popup is built with
                        // it from the start.
                        BattlePassDataManager.OnTicketPurchased(true);
                        BasePopup.Open<BattlePassPopup>();
                        await TrialClub.Opened<BattlePassPopup>();
                        await Wait.Seconds(2.5, Game.Running);
                        await Shot("gold");
                        break;
                    case "max":
                        TrialClub.Start(3192 + 250);
                        BasePopup.Open<BattlePassPopup>();
                        await TrialClub.Opened<BattlePassPopup>();
                        await Wait.Seconds(2.5, Game.Running);
                        await Shot("max");
                        // Drags from a quarter to six tenths of the screen's height to bring
                        // another part of the list into the picture.
                        await player.Drag(0.4, new(Screen.Width / 2, Screen.Height * 0.25f), new(Screen.Width / 2, Screen.Height * 0.6f));
                        await Wait.Seconds(1.5, Game.Running);
                        await Shot("max-below");
                        break;
                    case "end":
                        TrialClub.Start(1300);
                        // The season has to be over before its closing popup opens, so it is
                        // started with some progress and ended at once.
                        TrialClub.End();
                        BasePopup.Open<SeasonEndedPopup>();
                        await TrialClub.Opened<SeasonEndedPopup>();
                        await Wait.Seconds(3, Game.Running);
                        await Shot("end");
                        break;
                    case "chest":
                        BaseMessageBox.Open<ExtraRewardMessageBox>(new ExtraRewardMessageBox.Param { Sprite = Resources.Load<Sprite>("Tokens/LootBox_4") });
                        await Wait.Seconds(2, Game.Running);
                        await Shot("chest");
                        BaseMessageBox.CloseLast();
                        await Wait.Seconds(1, Game.Running);
                        break;
                }
            }
            catch (Exception e) { Console.WriteLine(e); }
            await Popup.CloseAllAsync();
            await Wait.Seconds(0.5, Game.Running);
        }
    }, limit: 300);
    data.Delete(true);
    return;
}
// The fixed seed makes runs comparable. KnowAll runs ahead of the usual preparations, and the
// cameras are the first thing added after the first scene, as the copied resources need them to be
// seen.
var options = new GameOptions
{
    Seed = 1,
    ContentFolders = [.. new GameOptions().ContentFolders, TrialContent.WorkingCopy],
    BeforeFirstScene = [TrialLessons.KnowAll, .. Startup.BeforeFirstScene],
    AfterFirstScene = [static () => Resources.Load<SceneObject>("UI/Cameras")!.Copy(), .. Startup.AfterFirstScene],
};
// Arguments here are the picture's path, the window size, the resource names and the seconds to
// wait before each picture.
using (var host = new DesktopHost(options, StartOptions.Parse("--size", args[1], "--data", data.FullName)))
    host.Game.Play(async () =>
    {
        foreach (var name in args[2].Split(','))
        {
            var thing = Resources.Load<SceneObject>(name)!.Copy();
            // The children must change layer too, or the camera of the page would not draw them.
            thing.SetLayer(LayerHelper.Page, withChildren: true);
            thing.Transform.Position = new(0, 0, 0);
            await Wait.Seconds(float.Parse(args[3]), Game.Running);
            // A % in the path becomes the last part of the name, so "Toolkit/TimerRing" gives
            // TimerRing. Without it, several resources would share one path.
            await Player.TakePicture(args[0].Replace("%", name.Split('/')[^1]));
            // Removed before the next one is copied, so that each picture shows a single resource.
            thing.Destroy();
        }
    });
// The using statement has closed the host by now, so the folder is no longer in use by it.
data.Delete(recursive: true);
