using Kelvo.Film;

// Plays games by their scripts and takes pictures: docs/games.md has the commands.
if (args is not [var size, var target, _, ..] || size.Split('x') is not [var w, var h])
{
    Console.Error.WriteLine("WIDTHxHEIGHT FILE.webp GAME:FROM:SECONDS ...    a film\nWIDTHxHEIGHT FOLDER GAME ...    six pictures a game");
    return 2;
}

var width = int.Parse(w);
var height = int.Parse(h);
if (target.EndsWith(".webp", StringComparison.Ordinal)) Movie.Shoot(args[2..], width, height, target);
else foreach (var game in args[2..]) Stills.Take(game, width, height, target);
return 0;
