/*
 * Applies one operation to a whole group: the methods that return a task start every object before
 * waiting, so the animations overlap, while SetActive has nothing to await. An empty group
 * completes at once.
 */
namespace Lumora.House;

/// <summary>Shows, moves or removes several of a room's objects together.</summary>
public static class RoomObjectCollectionsExtensions
{
    public static Task RemoveAsync(this IEnumerable<RoomObject> objects) => Task.WhenAll(objects.Select(static thing => thing.RemoveAsync()));
    public static Task InstallAsync(this IEnumerable<RoomObject> objects) => Task.WhenAll(objects.Select(static thing => thing.InstallAsync()));

    public static void SetActive(this IEnumerable<RoomObject> objects, bool value)
    {
        foreach (var thing in objects)
            thing.SetActive(value);
    }
}
