using Zorvik.Visual;

return SceneRunner.Run(args);
