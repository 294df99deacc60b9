/*
 * Chooses what the program does by its first argument: a tool's command runs that tool with the
 * remaining arguments, and anything else is looked up as the name of a scene to run. The value
 * returned is the exit code, which is 1 when no scene is found.
 */
using Engine.Desktop;
using Lumora.Scenes;

if (args is [FilmStrip.Command, ..])
    return FilmStrip.Run(args[1..]);
if (args is [EpisodeStill.Command, ..])
    return EpisodeStill.Run(args[1..]);
if (args is [RoomStills.Command, ..])
    return RoomStills.Run(args[1..]);
if (args is [PoseSheet.Command, ..])
    return PoseSheet.Run(args[1..]);
if (args is [SceneWatch.Command, ..])
    return SceneWatch.Run(args[1..]);

using var scene = TestScene.Find(args.FirstOrDefault());
if (scene is null)
{
    Console.Error.WriteLine($"Name a scene: {string.Join(", ", TestScene.Names)}. The game's options may follow.");
    return 1;
}
return DesktopHost.Run(scene.Options, args[1..]);
