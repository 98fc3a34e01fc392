using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Content;

/// <summary>Shows a <see cref="Mood"/> with pictures that all characters share. Any part may be missing.</summary>
internal sealed class FaceParts
{
    public const string Drawing = "Pictures/FACE";

    /// <summary>A closed eye, which replaces the pupil.</summary>
    private const string ShutEye = "PUPIL_SHUT";

    // The sizes of a pupil and a mouth that the shared pictures are drawn for.
    private const float PupilWidth = 42, MouthWidth = 70;

    private static readonly Vector2 GazeReach = new(13, 15);

    private readonly Eye left, right;
    private readonly Transform? mouth;
    private readonly StandIn mouthPicture;
    private Mood shown;

    public FaceParts(Transform body)
    {
        left = new(body, Rig.EyeL, Rig.PupilL, isMirrored: false);
        right = new(body, Rig.EyeR, Rig.PupilR, isMirrored: true);
        // A character that was copied from a living one still has its face turned to where the original looked.
        if (body.FindDescendant(Rig.Face)?.GetComponent<FaceLooker>() is { } face) face.Recentre();
        mouth = body.FindDescendant(Rig.Mouth);
        mouthPicture = new(body.FindDescendant(Rig.MouthPicture));
    }

    public void Show(Mood mood, in Stance stance, float eyesOpen)
    {
        if (mood != shown) Change(mood);
        shown = mood;
        left.Place(stance, eyesOpen);
        right.Place(stance, eyesOpen);
        // A mouth that opens grows more in height than in width.
        if (mouth) mouth.LocalScale = new(1 + stance.mouth * 0.7f, 1 + stance.mouth, 1);
    }

    public void Release()
    {
        foreach (var picture in (StandIn[])[left.White, left.Pupil, right.White, right.Pupil, mouthPicture]) picture.Release();
    }

    /// <summary>Names the parts of a mood; null leaves the character's own part.</summary>
    private static (string? eye, string? pupil, string? mouth) Look(Mood mood) => mood switch
    {
        Mood.Smile => (null, null, "MOUTH_SMILE"),
        Mood.Joy => (null, "PUPIL_SHINING", "MOUTH_WIDE"),
        Mood.Laugh => (null, "PUPIL_LAUGHING", "MOUTH_WIDE"),
        Mood.Love => (null, "PUPIL_HEART", "MOUTH_SMILE"),
        Mood.Surprise => ("EYE_RAISED", null, "MOUTH_ROUND"),
        Mood.Fright => ("EYE_WORRIED", "PUPIL_SMALL", "MOUTH_WOBBLY"),
        Mood.Cross => ("EYE_FROWNING", null, "MOUTH_DOWN"),
        Mood.Sad => ("EYE_WORRIED", "PUPIL_SHINING", "MOUTH_DOWN"),
        Mood.Squeezed => (null, "PUPIL_SQUEEZED", "MOUTH_WOBBLY"),
        Mood.Tease => (null, null, "MOUTH_TONGUE"),
        Mood.Hungry => ("EYE_RAISED", null, "MOUTH_OPEN"),
        Mood.Chew => (null, "PUPIL_LAUGHING", "MOUTH_SMILE"),
        Mood.Asleep => (null, ShutEye, "MOUTH_SMILE"),
        _ => default,
    };

    private static PicturePart? Part(string? name) => name == null ? null : Assets.Load<PictureFile>(Drawing)?.Part(name);

    private void Change(Mood mood)
    {
        var look = Look(mood);
        left.Change(Part(look.eye), Part(look.pupil));
        right.Change(Part(look.eye), Part(look.pupil));
        mouthPicture.Show(Part(look.mouth), Vector2.One * (mouthPicture.OwnWidth / MouthWidth));
    }

    private sealed class Eye
    {
        // An eye that is open less than this share would be only a slit, so it shows a drawn lid.
        private const float Narrowest = 0.6f;

        private readonly Transform? eye, pupil;
        private readonly Looker? looker;
        private readonly PicturePart? lid = Part(ShutEye);
        private readonly Vector2 pictureScale;
        private PicturePart? moodPupil;
        private bool shut;

        public Eye(Transform body, string eyeName, string pupilName, bool isMirrored)
        {
            eye = body.FindDescendant(eyeName);
            pupil = body.FindDescendant(pupilName);
            White = new(eye);
            Pupil = new(pupil);
            // The shared pictures of the pupil and of the white are drawn for a pupil of PupilWidth, so both get the same scale.
            var size = Pupil.OwnWidth / PupilWidth;
            pictureScale = new(isMirrored ? -size : size, size);
            looker = pupil?.GetComponent<Looker>();
            // A character that was copied from a living one still looks where the original looked.
            if (pupil) pupil.At = Vector3.Zero;
            looker?.Restart();
            // The eye shows the lid once now, so that the first blink allocates nothing.
            Pupil.Show(lid, pictureScale);
            Change(whitePicture: null, pupilPicture: null);
        }

        public StandIn White { get; }
        public StandIn Pupil { get; }

        public void Change(PicturePart? whitePicture, PicturePart? pupilPicture)
        {
            moodPupil = pupilPicture;
            White.Show(whitePicture, pictureScale);
            ShowPupilOrLid();
        }

        public void Place(in Stance stance, float open)
        {
            var isNarrow = open < Narrowest;
            if (isNarrow != shut)
            {
                shut = isNarrow;
                ShowPupilOrLid();
            }
            if (eye) eye.LocalScale = new(1 + stance.eyes, (1 + stance.eyes) * MathF.Max(open, Narrowest), 1);
            if (!pupil) return;
            var glance = (Vector3)Vector2.Scale(new(stance.gazeX, stance.gazeY), GazeReach);
            if (looker is not { Alive: true, Enabled: true }) pupil.At = glance;
            // A looker sets the pupil's place anew in each frame. The glance is added only while the looker follows nothing.
            else if (looker.ShouldReturnToStartingPos) pupil.At += glance;
        }

        private void ShowPupilOrLid() => Pupil.Show(shut ? lid : moodPupil, pictureScale);
    }
}
