/*
 * Checks how a look gets onto a figure: which skins and tints arrive, and what happens when
 * pictures are late, missing or overtaken by a newer look. A typical test builds a look, applies
 * it to a figure's skeleton and reads the result back with Wears and Tint. The source installed
 * before each test decides through Trouble whether loads get through, and tests switch it while a
 * load is under way. The last few tests are about the icons on the cards, which are taken from the
 * Recycler and reused.
 */
using Lumora.Heroine;
using Velmoran.AssetManagement;
using static Lumora.Heroine.SkinCategory;

namespace Lumora.Tests;

public class LookBuilderTests : LookTest
{
    private NotedSource _source = null!;

    /// <summary>
    /// NUnit runs the set-up of the base classes first, so the game and the player's profile exist
    /// by now.
    /// </summary>
    [SetUp]
    public void WatchDownloads()
    {
        Run.Play(() => Assets.InitializeAsync(true));
        _source = NotedSource.Install(SourceTrouble.None);
    }

    [Test]
    public void EveryPartGoesOnAFigureThatIsFromHerSkeleton() => Run.Play(async () =>
    {
        var (nola, twin) = (Figure(), Figure());
        // Colour items are left out, because Wears looks for a skin in the skeleton's data.
        foreach (var item in SkinStorage.SkinStorages.SelectMany(storage => storage.Items).OfType<SkeletonSkinItemData>())
        {
            await Look(item.Name).ApplyTo(nola.Skeleton);
            Assert.That(Wears(nola, item.Name), item.Skin);
        }
        // Not awaited on purpose: the task is complete on return only if nothing is left to load,
        // as the loop has already brought these skins in through the other figure.
        Assert.That(Look("Sweep", "Curls").ApplyTo(twin.Skeleton).IsCompletedSuccessfully && Wears(twin, "Sweep"), "loaded once for both");
        Assert.That(Run.Errors, Is.Empty);
    });

    [Test]
    public void WhatTheFirstChaptersOfferNeedsNoDownload() => Run.Play(async () =>
    {
        _source.Trouble = SourceTrouble.Offline;
        var nola = Figure();
        // Completion is read without awaiting, so a part that had to wait for a download would
        // fail here under its own name.
        foreach (var name in "Uniform Sequins Polka Jumpsuit Bun Bob Rosy Winged Tracksuit Tennis Cyclist Duck Referee Baker Cardigan Dungarees".Split(' '))
            Assert.That(nola.UpdateSkin(Item(name)).IsCompletedSuccessfully && Wears(nola, name), name);
        await Wait.NextFrame(Game.Running);
    });

    [Test]
    public void OnePartChangesAndResettingBringsTheSavedLookBack() => Run.Play(async () =>
    {
        var nola = Figure();
        await nola.UpdateSkin(Item("Ebony"));
        await nola.UpdateSkin(Item("Plum"));
        await nola.UpdateSkin(Item("Bun"));
        // The skin tone colours slots all over the body. Lips and brows have colours of their own:
        // Plum changed the lips, and the brows still have Chestnut, which nothing here has set.
        Assert.That(((string[])["face", "ears", "handLLine", "shinR"]).Select(slot => Tint(nola, slot)), Is.All.EqualTo(Item("Ebony").Config.Color));
        Assert.That((Tint(nola, "lips"), Tint(nola, "brows")), Is.EqualTo((Item("Plum").Config.Color, Item("Chestnut").Config.Color)));
        Assert.That(Wears(nola, "Bun") && Wears(nola, "Blouse"));

        // Resetting alone does not touch the figure; Current has to be read again and applied.
        SkinModificationBuilder.ResetCurrent();
        await Current.ApplyTo(nola.Skeleton);
        Assert.That((Wears(nola, "Long"), Tint(nola, "face")), Is.EqualTo((true, Item("Peach").Config.Color)));
    });

    [Test]
    public void ChangingAPartDropsWhatItsCategoryHeld()
    {
        var look = new SkinModificationBuilder();
        look.SetColor(Suit, Color.Black);
        // Taken before the change, to show that the two builders do not share their entries.
        var copy = look.Copy();
        look.Change(Item("Duck"));
        // The Duck skin has pushed out the black colour of its category. The copy still holds the
        // colour without a skin, and that alone counts as a changed body.
        Assert.That((look.GetColor(Suit), copy.GetSkin(Suit), copy.IsBodyChanged(), copy.IsHeadChanged()), Is.EqualTo(((Color?)null, (string?)null, true, false)));
    }

    [Test]
    public void SheKeepsHerLookUntilTheSkinGetsThrough([Values(SourceTrouble.Offline, SourceTrouble.Stalled)] SourceTrouble trouble) => Run.Play(async () =>
    {
        _source.Trouble = trouble;
        var nola = Figure();
        var dressing = Look("Sailor", "Umber").ApplyTo(nola.Skeleton);
        await Wait.Seconds(1, Game.Running);
        // The colour needs no picture, yet it waits for the skin, so she never stands there half
        // changed.
        Assert.That((dressing.IsCompleted, Wears(nola, "Blouse"), Tint(nola, "face")), Is.EqualTo((false, true, Item("Peach").Config.Color)));
        _source.Trouble = SourceTrouble.None;
        // The first task finishes by itself once the source works; no second ApplyTo is needed.
        await dressing;
        Assert.That((Wears(nola, "Sailor"), Tint(nola, "face")), Is.EqualTo((true, Item("Umber").Config.Color)));
    });

    [Test]
    public void AnOvertakenLookSetsNothingAndADestroyedFigureLoadsNoMore([Values(SourceTrouble.Offline, SourceTrouble.Stalled)] SourceTrouble trouble) => Run.Play(async () =>
    {
        _source.Trouble = trouble;
        var (nola, gone) = (Figure(), Figure());
        // One look that is about to be overtaken, then a look and a preload for the figure that is
        // about to be destroyed.
        Task[] overtaken = [Look("Curls", "Sailor", "Umber").ApplyTo(nola.Skeleton), Look("Sweep").ApplyTo(gone.Skeleton), gone.PreloadSkin(Look("Pixie", "Trench"))];
        await Wait.Seconds(0.2, Game.Running);
        // Tennis needs no download, so it gets on while the source is still in trouble.
        await Look("Tennis", "Olive").ApplyTo(nola.Skeleton);
        gone.Object.Destroy();
        // The abandoned loads have to end as well, neither hanging nor throwing.
        await Task.WhenAll(overtaken);
        _source.Trouble = SourceTrouble.None;
        // Leaves time for a late arrival to show itself. Curls from the first look would then
        // replace Long.
        await Wait.Seconds(1, Game.Running);
        Assert.That((Wears(nola, "Tennis"), Wears(nola, "Long"), Tint(nola, "face")), Is.EqualTo((true, true, Item("Olive").Config.Color)));
        Assert.That(Run.Errors.Where(error => error.Contains("does not have")), Is.Empty);
    });

    [Test]
    public void PreloadingShowsNothingAndEndsALoadingLookOnlyWithNames([Values] bool withNames) => Run.Play(async () =>
    {
        _source.Trouble = SourceTrouble.Stalled;
        var nola = Figure();
        var dressing = Look("Sailor").ApplyTo(nola.Skeleton);
        // A preload given names ends the look still loading on that skeleton, so she stays in the
        // Blouse. Without names the Sailor look gets through.
        await (withNames ? Current.PreloadSkins(nola.Skeleton, ["Costumes/Duck"]) : Look("Duck").PreloadSkins(nola.Skeleton));
        _source.Trouble = SourceTrouble.None;
        await dressing;
        Assert.That(Wears(nola, withNames ? "Blouse" : "Sailor"));
        // Preloading has still put the skin into the skeleton's data, though it was not shown.
        Assert.That(nola.Skeleton.Skeleton.Data.FindSkin("Costumes/Duck"), Is.Not.Null);
    });

    [Test]
    public void WhatIsMissingIsNamedAndTheColoursAreLaidAllTheSame() => Run.Play(async () =>
    {
        // No slot is called antler, so it is reported by name, while face after it still gets its
        // colour.
        Json.Overwrite(SkinStorage.SlotLists, """{ "_head": { "_slots": ["antler", "face"] } }""");
        var (nola, look) = (Figure(), Look("Bun", "Umber"));
        // Set by id, because Item would throw for a skin that is not in the catalogue.
        look.SetSkin(Suit, "Costumes/Armour");
        await look.ApplyTo(nola.Skeleton);
        // One missing skin holds back the other skins too: she keeps Long although Bun exists.
        // Only the colours are laid.
        Assert.That((Wears(nola, "Long"), Tint(nola, "face")), Is.EqualTo((true, Item("Umber").Config.Color)));
        Assert.That(Run.Errors, Is.EqualTo(["The skeleton Acting does not have the skin Costumes/Armour", "antler"]));
    });

    [TestCase("Duck", typeof(SpriteSkinIcon))]
    [TestCase("Ink", typeof(ColorSkinIcon))]
    [TestCase("Plum", typeof(LipsSkinIcon))]
    public void AnIconFadesIn(string name, Type kind)
    {
        var icon = Item(name).Icon;
        var image = icon.GetBelow<Image>()!;
        // The sprite is there from the start, so only the alpha value still has to change.
        Assert.That((icon.GetType(), image.Color.A, image.Sprite != null), Is.EqualTo((kind, 0f, true)));
        Run.Step(8);
        // About half of the fade has passed after 8 steps; after 16 the colour has to be exact.
        Assert.That(image.Color.A, Is.InRange(0.3, 0.9));
        Run.Step(8);
        Assert.That(image.Color, Is.EqualTo(Item(name).Config.Color));
    }

    [Test]
    public void TheIconOfAChosenCardIsNoLargerOnItsNextOne()
    {
        var icon = Recycler.Get<SpriteSkinIcon>()!;
        icon.SetSelected(true, animated: false);
        Recycler.Release(icon);
        // The Recycler hands the released icon out again, so an enlarged picture would be carried
        // over to the next card.
        Assert.That(Recycler.Get<SpriteSkinIcon>()!.GetBelow<Image>()!.Transform.LocalScale.X, Is.EqualTo(1));
    }

    [Test]
    public void ALateOrMissingPictureLeavesAnIconTransparent() => Run.Play(async () =>
    {
        _source.Trouble = SourceTrouble.Stalled;
        var pictures = new SkinIconStorage();
        Json.Overwrite(pictures, """{ "_data": [{ "_assetId": "Far", "_assetReference": "Skins/Costumes/Sailor/Top" }] }""");
        var icon = Recycler.Get<SpriteSkinIcon>()!;
        // Left unfinished while the source is stalled, so this picture arrives after the icon has
        // been given to someone else.
        icon.Load(new(pictures), "Far").Forget();
        Recycler.Release(icon);
        Assert.That(Recycler.Get<SpriteSkinIcon>(), Is.SameAs(icon));
        // An id without an entry ends the load without a picture. The late one from the first load
        // must not fill the gap afterwards.
        await icon.Load(new(pictures), "Unlisted");
        _source.Trouble = SourceTrouble.None;
        await Wait.Seconds(2, Game.Running);
        Assert.That((icon.Sprite, icon.Color.A), Is.EqualTo(((Sprite?)null, 0f)));
    });
}
