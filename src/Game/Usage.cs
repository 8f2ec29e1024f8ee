namespace Kel.Game;

internal static class Usage
{
    public const string Text = """
        ./play [options]

          --data DIR          settings, log, downloads and saved characters (default: the user's data folder)
          --server ADDRESS    play on that server instead of starting one
          --port N, --game-port N, --listen ADDRESS
                              where the game's own server listens (default: free ports, this machine only)
          --free-recharge     with --listen: complete every recharge by itself, as on this machine alone
          --size WxH          the window's size in pixels
          --verbose           log everything

        In place of the game:
          --scene NAME        walk through a scene: map3800, map600, map601, LoginScene
          --model NAME        turn a model and play its clips: m_110
          --effect NAME,...   play effects: fx_2004
          --window NAME       show a window's template, redrawn on each save: Gallery

        For the robot (docs/robot.md):
          --script FILE       play a script, then end: 0 = done, 1 = a check failed, 2 = could not start
          --pictures DIR      where its pictures go
          --offscreen         draw without a display, and only the frames that it asks for
          --no-graphics       draw nothing
          --fast              drive the clock instead of waiting for it
          --seat host|guest, --meeting DIR
                              for a script that two games play in turns
        """;
}
