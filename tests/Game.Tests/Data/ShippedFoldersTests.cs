/*
 * Compares the folders of shipped and remote content, using the real configurations and no screen.
 * FolderOf turns a reference into its folder, IsRemote asks whether anything must be downloaded
 * for it, and PartsOf lists the scene and data of a story. The first test guards against a
 * deletion that takes something else with it, and the second fixes what a player has without a
 * download.
 */
using Lumora.Heroine;
using Lumora.House;
using Lumora.Story;

namespace Lumora.Tests;

/// <summary>Checks the remote folders, which are deleted as a whole when their story is finished or their room has been downloaded in full.</summary>
public class ShippedFoldersTests : GameTest
{
    private static string FolderOf(AssetReference reference) => Path.GetDirectoryName(reference.Id)!;
    /// <summary>
    /// A download size of zero counts as being on the device.
    /// </summary>
    private static bool IsRemote(AssetReference reference) => Addressables.GetDownloadSize(reference).Result > 0;

    [Test]
    public void WhatIsDeletedTogetherHasAFolderToItself()
    {
        // Pictures that outlast any one story or room. They may share folders among themselves,
        // hence Distinct.
        var stays = SeparatedSkinAssetStorage.Instance.Data.Concat(SkinStorage.SkinIconStorage.Data).Select(static entry => entry.AssetReference!)
            .Concat(EpisodeStorage.EpisodeList.SelectMany(static story => (AssetReference[])[story.BannerReference, story.BannerBlurredReference]))
            .Concat(Data.SplashSpritesStorage.SplashSprites.Values).Where(static reference => reference.IsValid).Select(FolderOf).Distinct();
        // Without Distinct here, two rooms in one folder fail the check for uniqueness, and so do
        // the two resolutions of one room.
        var rooms = RoomConfigs.Configs.Values.SelectMany(static room => (AssetReference[])[room.RoomReference!, room.RoomReferenceLowRes!]).Where(IsRemote).Select(FolderOf);
        var stories = EpisodeStorage.EpisodeList.Select(static story => PartsOf(story).Where(IsRemote).Select(FolderOf).Distinct().ToArray()).ToArray();

        // A story that ships has no remote folder, and any other story has exactly one.
        Assert.That(stories, Has.All.Length.AtMost(1));
        Assert.That(stays.Concat(rooms).Concat(stories.SelectMany(static folders => folders)), Is.Unique);
    }

    [Test]
    public void TheHallAndTheFirstThreeChaptersShipAndTheOtherRoomsDoNot()
    {
        // The chapter is the second part of the id, so "EpisodeStory_3_3" belongs to chapter 3.
        var early = EpisodeStorage.EpisodeList.Where(static story => story.Id.Split('_')[1] is "1" or "2" or "3" or "MissingCat").ToArray();
        Assert.That(early.SelectMany(PartsOf).Where(IsRemote), Is.Empty);
        Assert.That(Addressables.GetDownloadSize(early.SelectMany(static story => story.GetSkinsResourceLocations().Result)).Result, Is.Zero);
        Assert.That(RoomConfigs.Configs.Values.Where(static room => !IsRemote(room.RoomReference!)).Select(static room => room.Room), Is.EqualTo([Room.Hall]));
    }

    private static IEnumerable<AssetReference> PartsOf(EpisodeConfig story) => story.DataReferences.Prepend(story.SceneReference).Where(static reference => reference.IsValid);
}
