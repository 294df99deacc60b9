using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Runs the game in a window, until it is closed or the game asks to quit.</summary>
public static unsafe class DesktopHost
{
    public static void Run(GameOptions options)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new InvalidOperationException(SDL_GetError());
        var window = SDL_CreateWindow(Application.Name, 540, 960, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        var context = SDL_GL_CreateContext(window);
        if (window == null || context == null)
            throw new InvalidOperationException(SDL_GetError());

        using (var game = new Game(options))
        {
            game.Start();
            var last = Stopwatch.GetTimestamp();
            while (!Application.IsQuitAsked)
            {
                SDL_Event e;
                while (SDL_PollEvent(&e))
                    if (e.Type == SDL_EventType.SDL_EVENT_QUIT)
                        Application.Quit();
                var now = Stopwatch.GetTimestamp();
                game.Step(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
                last = now;
                SDL_GL_SwapWindow(window);
            }
        }
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_Quit();
    }
}
