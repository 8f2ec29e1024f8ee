namespace Kel;

/// <summary>Plays a movie over the whole screen, on black. It has no controls, and no input ends it.</summary>
public sealed class MoviePlay : Component
{
    public string Folder = Path.Combine(AppContext.BaseDirectory, "Movies");

    /// <param name="name">A file in <see cref="Folder"/>, of a kind that <see cref="MoviePicture"/> plays.</param>
    public void StartMovie(string name)
    {
        var screen = new SceneObject("Movie", UIManager.Instance.GetLayerRoot(UILayer.System));
        screen.Add<Picture>(static ground =>
        {
            ground.Image = Texture.White;
            ground.Color = Color.Black;
            ground.Size = Screen.Size;
        });
        screen.Add<HitArea>();

        Picture picture = new SceneObject("Picture", screen).Add<Picture>();
        MoviePicture movie = picture.Object.Add<MoviePicture>();
        movie.Finished += screen.Destroy;
        if (!movie.Play(Path.Combine(Folder, Path.GetFileName(name))))
        {
            Log.Fault($"The movie '{name}' can't be played");
            screen.Destroy();
            return;
        }

        var size = new Vector2(picture.Image!.Width, picture.Image.Height);
        picture.Size = size * Math.Min(Screen.Size.X / size.X, Screen.Size.Y / size.Y);
    }
}
